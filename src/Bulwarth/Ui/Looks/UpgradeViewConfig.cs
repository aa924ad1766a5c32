/*
 * Maps an upgrade to its icon with a tile colour, to a short label and to a full description, each
 * by a switch or test on the type alone. The short label knows only two answers: the damage
 * upgrades of the three defenders, and crits for all the rest, walls and production included. It
 * therefore makes sense only where the two upgrades of one defender are shown together.
 */
namespace Tarrowind.Bulwarth.Configuration.View;

/// <summary>What upgrades look like, and what they are called.</summary>
public static class UpgradeViewConfig
{
    /// <summary>
    /// A defender's damage and crit upgrades share one look. Crits for all units have no arm, so
    /// they get the red swords of the fallback.
    /// </summary>
    public static (SpriteId Sprite, Color Color) Picture(UpgradeType upgrade) => upgrade switch
    {
        UpgradeType.Archer or UpgradeType.ArcherProbabilityCriticalHitLvl => (Sprites.Icons.Bow, Tile.Green),
        UpgradeType.Thrower or UpgradeType.ThrowerProbabilityCriticalHitLvl => (Sprites.Icons.Knives, Tile.Orange),
        UpgradeType.Magician or UpgradeType.MagicianProbabilityCriticalHitLvl => (Sprites.Icons.Staff, Tile.Blue),
        UpgradeType.Wall => (Sprites.Icons.Wall, Tile.Orange),
        UpgradeType.TowerHeal => (Sprites.Icons.Hammer, Tile.Blue),
        UpgradeType.Production => (Sprites.Icons.Bolt, Tile.Green),
        _ => (Sprites.Icons.Swords, Tile.Red),
    };

    /// <summary>"Damage" or "Crits", to tell the two upgrades of one kind of defender apart.</summary>
    public static Phrase ShortName(UpgradeType upgrade) =>
        upgrade is UpgradeType.Archer or UpgradeType.Thrower or UpgradeType.Magician
            ? Texts.UpgradeSwitchDamage
            : Texts.UpgradeSwitchCrit;

    /// <summary>
    /// Crits for all units need their own arm here, unlike in Picture, as the fallback text is the
    /// one for damage.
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
