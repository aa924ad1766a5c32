/*
 * Ties the battle's paused flag to the screen: showing sets it, hiding clears it.
 */
using Tarrowind.Bulwarth.Battle.Model;

namespace Tarrowind.Bulwarth.Battle.UI.Controllers.Screens;

/// <summary>The battle stands still while it is open.</summary>
public abstract class PausingScreen(BattleSession battle) : Screen
{
    protected BattleSession Battle => battle;

    public override void Show()
    {
        base.Show();
        battle.State.battlePaused.Value = true;
    }

    public override void Hide()
    {
        // Checked before the base call closes the screen. Hiding a closed one must not resume a
        // battle that something else has paused.
        if (IsShown)
            battle.State.battlePaused.Value = false;
        base.Hide();
    }
}
