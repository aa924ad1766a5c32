namespace Tarrowind.Bulwarth.Battle.Model.Components.Multipliers;

// A defender's damage is multiplied by all three. They begin at 0: in the run in which a defender appears, they do no damage.

public struct UnitBoosterAttackMultiplier
{
    public float multValue;
}

/// <summary>Sinks while the defender waits for an item.</summary>
public struct UnitEndItemAttackMultiplier
{
    public float multValue;
}

/// <summary>For standing on a platform of its own kind.</summary>
public struct UnitTowerAttackMultiplier
{
    public float multValue;
}
