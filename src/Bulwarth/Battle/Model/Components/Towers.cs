namespace Tarrowind.Bulwarth.Battle.Model.Components;

// The wall and the platforms on it, which are towers: the player's word for one that is broken or burns.

/// <summary>There is one. Without health it is <see cref="Defeated"/>, and so is the player.</summary>
public struct Wall;

public struct BattlePlatform
{
    public long platformId;

    /// <summary>Its defender stands 20 to the left, the commandant 20 to the right.</summary>
    public Vector3 unitPosition;
}

/// <summary>Makes defenders of one kind stronger. It never breaks or burns.</summary>
public struct SpecialPlatform
{
    public WallUnitType unitType;
}

/// <summary>A platform whose tower is not built yet in this wave.</summary>
public struct Deferred
{
    /// <summary>The wave of this castle in which it will stand.</summary>
    public int builtFrom;
}

/// <summary>A defender stands there or is on his way.</summary>
public struct HasAssignedUnit;

/// <summary>Of the wall, an enemy or all enemies. Of a platform it is how far its repair has come.</summary>
public struct Health
{
    public float startAmount, currentAmount;
}

/// <summary>Trembles before it breaks.</summary>
public struct PreparesDestroy;

/// <summary>Broken.</summary>
public struct Destroying
{
    /// <summary>The second of the battle up to which the time it lay broken is counted.</summary>
    public long startDestroyTime;
}

/// <summary>The commandant repairs it.</summary>
public struct Heal;

public struct Fire;

/// <summary>The first tower of the battle that broke or burnt.</summary>
public struct FirstDebuff;
