namespace Tarrowind.Bulwarth.Battle.Model.Components.Multipliers;

// A defender's damage is multiplied by all three. They begin at 0, so a new defender does no damage in their first tick.

public struct UnitBoosterAttackMultiplier
{
    public float multValue;
}

/// <summary>Drops while the defender waits for an item.</summary>
public struct UnitEndItemAttackMultiplier
{
    public float multValue;
}

/// <summary>The bonus for standing on a platform made for the defender's kind.</summary>
public struct UnitTowerAttackMultiplier
{
    public float multValue;
}
