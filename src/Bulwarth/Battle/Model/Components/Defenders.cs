namespace Tarrowind.Bulwarth.Battle.Model.Components;

/// <summary>The kind of a defender. On the <see cref="UnitTypeGenerator"/>: the kind that is trained next.</summary>
public struct UnitType
{
    public WallUnitType type;
}

/// <summary>The chances that the next defender is a magician or a thrower. Otherwise it's an archer.</summary>
public struct UnitTypeGenerator
{
    public float magicianProbability, throwerProbability;
}

/// <summary>The platform on which a defender stands, or to which he walks.</summary>
public struct AssignedToPlatform
{
    public long platformId;
}

/// <summary>Walks back to the barracks.</summary>
public struct ComingBack;

/// <summary>For each item, the chance that a defender requests it next.</summary>
public struct Probability
{
    public float ammo, water, heal, magicHeal;
}

/// <summary>The defender's next hit is critical.</summary>
public struct UnitRateCriticalDamage
{
    public float CriticalRate;
}
