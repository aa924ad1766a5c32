/*
 * Gives the shared end-of-battle screen its title, subtitle and sound for a lost battle; the
 * reward pages come from EndBattleAlertController. The subtitle adds 1 to CastleWave, so a value
 * of 0 reads as wave 1.
 */
using Tarrowind.Bulwarth.Battle.Model;
using Tarrowind.Bulwarth.Battle.UI.Controllers.Screens;
using Tarrowind.Content;
using Tarrowind.Engine.Text;

namespace Tarrowind.Bulwarth.Battle.UI.Controllers;

/// <summary>The wall has fallen, or a task has failed.</summary>
public sealed class DefeatAlertController(BattleSession battle) : EndBattleAlertController(
    battle, Texts.BattleDefeatTitle, Sprites.Kit.RibbonGreyLarge, Phrase.Words("{0} {1}", Texts.BattlePauseWave, battle.Save.CastleWave + 1))
{
    public override ScreenType Type => ScreenType.Defeat;

    public override void Show()
    {
        base.Show();
        Stage.Sound.Play(Sounds.Defeat);
    }
}
