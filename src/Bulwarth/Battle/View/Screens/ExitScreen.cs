namespace Tarrowind.Bulwarth.Battle.UI.Controllers.Screens;

/// <summary>Asks whether the player really gives up this battle.</summary>
public sealed class ExitScreen : Screen
{
    private readonly BattleSession battle;

    public ExitScreen(BattleSession battle)
    {
        this.battle = battle;
        Content = new AlertFrame(Sprites.Icons.HeartBroken, Texts.BattleExitTitle, Texts.BattleExitDesc)
        {
            Answers =
            [
                new Button(Texts.BattleExitStay, Hide),
                new Button(Texts.BattleExitLeave, StopGame) { Look = ButtonLook.Danger },
            ],
        };
    }

    public override ScreenType Type => ScreenType.Exit;

    private void StopGame()
    {
        Hide();
        // First, as the game is saved when the battle ends: killing the game must not keep the life.
        battle.Lives.Decrement();
        battle.State.battleEnded.Value = true;
    }
}
