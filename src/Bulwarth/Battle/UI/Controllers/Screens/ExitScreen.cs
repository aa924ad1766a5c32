using Tarrowind.Bulwarth.Battle.Model;
using Tarrowind.Content;
using Tarrowind.GameCore.Ui.Kit;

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
                new Button(Texts.BattleExitStay, ResumeGame),
                new Button(Texts.BattleExitLeave, StopGame) { Look = ButtonLook.Danger },
            ],
        };
    }

    public override ScreenType Type => ScreenType.Exit;

    protected override bool HandleBackPress()
    {
        ResumeGame();
        return true;
    }

    private void StopGame()
    {
        Hide();
        // First, as the game is saved when the battle ends: nobody keeps the life by pulling the plug.
        battle.Lives.Decrement();
        battle.State.battleEnded.Value = true;
    }

    private void ResumeGame()
    {
        Hide();
        battle.State.battlePaused.Value = false;
    }
}
