namespace Tarrowind.Bulwarth.Battle.Model.Components;

/// <summary>Of a defender. On the <see cref="UnitTypeGenerator"/> it is what the barracks train next.</summary>
public struct UnitType
{
    public WallUnitType type;
}

/// <summary>The chances of what the barracks train next. The archer has what is missing to 1.</summary>
public struct UnitTypeGenerator
{
    public float magicianProbability, throwerProbability;
}

/// <summary>The platform on which a defender stands, or to which it walks.</summary>
public struct AssignedToPlatform
{
    public long platformId;
}

/// <summary>Walks back to the barracks.</summary>
public struct ComingBack;

/// <summary>How likely a defender's next request is for each of them.</summary>
public struct Probability
{
    public float ammo, water, heal, magicHeal;
}

/// <summary>The next damage of the defender is a critical hit.</summary>
public struct UnitRateCriticalDamage
{
    public float CriticalRate;
}
