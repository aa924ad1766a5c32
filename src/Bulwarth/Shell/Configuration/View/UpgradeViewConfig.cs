/*
 * Gives each upgrade an icon with a colour, and a phrase, through two separate switches. Both end
 * in a default arm, so an upgrade without an entry gets the red swords and the phrase for all
 * damage instead of an exception. A new upgrade with a look and name of its own therefore needs an
 * arm in both.
 */
using Tarrowind.Bulwarth.World.Upgrading;
using Tarrowind.Content;
using Tarrowind.Engine.Drawing;
using Tarrowind.Engine.Text;

namespace Tarrowind.Bulwarth.Configuration.View;

/// <summary>What upgrades look like, and what they are called.</summary>
public static class UpgradeViewConfig
{
    private static readonly Color
        green = Color.Hex(0x8CC66A), orange = Color.Hex(0xF5A54E), blue = Color.Hex(0x7DBBFF), red = Color.Hex(0xE8A08E);

    /// <summary>
    /// A defender's upgrade and that of his critical chance share one picture, so only the phrase
    /// tells them apart. The critical chance of all defenders has no arm here and falls through to
    /// the red swords.
    /// </summary>
    public static (SpriteId Sprite, Color Color) Picture(UpgradeType upgrade) => upgrade switch
    {
        UpgradeType.Archer or UpgradeType.ArcherProbabilityCriticalHitLvl => (Sprites.Icons.Bow, green),
        UpgradeType.Thrower or UpgradeType.ThrowerProbabilityCriticalHitLvl => (Sprites.Icons.Knives, orange),
        UpgradeType.Magician or UpgradeType.MagicianProbabilityCriticalHitLvl => (Sprites.Icons.Staff, blue),
        UpgradeType.Wall => (Sprites.Icons.Wall, orange),
        UpgradeType.TowerHeal => (Sprites.Icons.Hammer, blue),
        UpgradeType.Production => (Sprites.Icons.Bolt, green),
        _ => (Sprites.Icons.Swords, red),
    };

    /// <summary>
    /// AddUnitsDmg has no arm of its own: the default is its phrase.
    /// </summary>
    public static Phrase Description(UpgradeType upgrade) => upgrade switch
    {
        UpgradeType.Archer => Texts.UpgradeArcher,
        UpgradeType.Thrower => Texts.UpgradeThrower,
        UpgradeType.Magician => Texts.UpgradeMagician,
        UpgradeType.ArcherProbabilityCriticalHitLvl => Texts.UpgradeArcherCrit,
        UpgradeType.ThrowerProbabilityCriticalHitLvl => Texts.UpgradeThrowerCrit,
        UpgradeType.MagicianProbabilityCriticalHitLvl => Texts.UpgradeMagicianCrit,
        UpgradeType.AllUnitUpgradesProbabilityCriticalHitLvl => Texts.UpgradeAllCrit,
        UpgradeType.Wall => Texts.UpgradeWall,
        UpgradeType.TowerHeal => Texts.UpgradeTowerHeal,
        UpgradeType.Production => Texts.UpgradeProduction,
        _ => Texts.UpgradeAllDamage,
    };
}
