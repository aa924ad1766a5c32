/*
 * Gives the shared end-of-battle screen its title, subtitle and sound for a won battle; the pages,
 * the reward and the end of the battle are handled by EndBattleAlertController.
 */
using Tarrowind.Bulwarth.Battle.Model;
using Tarrowind.Bulwarth.Battle.UI.Controllers.Screens;
using Tarrowind.Content;

namespace Tarrowind.Bulwarth.Battle.UI.Controllers;

/// <summary>The wall has held.</summary>
public sealed class WinAlertController(BattleSession battle) : EndBattleAlertController(
    battle, Texts.BattleVictoryTitle, Sprites.Kit.RibbonRedLarge, Texts.VictorySubtitle(battle.Save.CastleWave))
{
    public override ScreenType Type => ScreenType.Victory;

    public override void Show()
    {
        base.Show();
        Stage.Sound.Play(Sounds.Victory);
    }
}
