namespace Tarrowind.Bulwarth.Battle.Model;

/// <summary>What the commandant can carry. Beware: the ammunition isn't in the order of <see cref="WallUnitType"/>.</summary>
public enum InventoryItemType
{
    None = 0,
    Arrows = 1,

    /// <summary>The magician's ammunition.</summary>
    Bottles = 2,

    /// <summary>The thrower's ammunition.</summary>
    Projectile = 3,

    FirstAid = 4,
    Water = 5,
    MagicHeal = 6,
}
