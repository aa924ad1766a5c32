using Tarrowind.Bulwarth.Battle.Model;
using Tarrowind.Content;
using Tarrowind.GameCore.Ui.Kit;

namespace Tarrowind.Bulwarth.Battle.UI.Controllers.Screens;

/// <summary>Asks whether the player really gives up this battle.</summary>
public sealed class ExitScreen : PausingScreen
{
    public ExitScreen(BattleSession battle) : base(battle)
    {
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
        // First, as the game is saved when the battle ends: nobody keeps the life by pulling the plug.
        Battle.Lives.Decrement();
        Battle.State.battleEnded.Value = true;
    }
}
