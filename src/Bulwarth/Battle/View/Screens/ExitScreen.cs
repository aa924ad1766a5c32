/*
 * Asks before a battle is given up, with a warning put together afresh at each opening from the
 * lives and the boosters used so far. Staying only hides the screen; leaving hides it and then
 * gives the battle up.
 */
namespace Tarrowind.Bulwarth.Battle.UI.Controllers.Screens;

/// <summary>Asks whether the player really gives up this battle.</summary>
public sealed class ExitScreen(BattleSession battle) : Screen
{
    public override ScreenType Type => ScreenType.Exit;

    public override void Show()
    {
        // Updated each time, as unlimited lives may have ended meanwhile.
        var (icon, warning) = battle.Lives.DefeatCostsLife
            ? (Sprites.Icons.HeartBroken, Texts.BattleExitDesc)
            : (Sprites.Icons.Door, Texts.BattleExitDescFree);
        if (battle.State.usedBoosters.Count > 0)
        {
            var boosters = Phrase.List(", ", battle.State.usedBoosters.Select(BoosterViewConfig.Name));
            warning = Phrase.Words("{0} {1}", warning, Texts.BattleExitBoosters(boosters));
        }

        // Set before the base call, so that the screen opens with the current warning.
        Content = new AlertFrame(icon, Texts.BattleExitTitle, warning)
        {
            Answers =
            [
                new Button(Texts.BattleExitStay, Hide),
                new Button(Texts.BattleExitLeave, StopGame) { Look = ButtonLook.Danger },
            ],
        };
        base.Show();
    }

    private void StopGame()
    {
        Hide();
        battle.Manager.GiveUp();
    }
}
