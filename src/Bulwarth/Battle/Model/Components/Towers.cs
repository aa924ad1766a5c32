namespace Tarrowind.Bulwarth.Battle.Model.Components;

// The wall and its platforms. A platform is also called a tower.

/// <summary>There is one. When it becomes <see cref="Defeated"/>, the battle is lost.</summary>
public struct Wall;

public struct BattlePlatform
{
    public long platformId;

    /// <summary>The middle of the platform. Its defender stands 20 units to the left, the commandant 20 to the right.</summary>
    public Vector3 unitPosition;
}

/// <summary>Makes defenders of one kind stronger. Random damage and fires spare it.</summary>
public struct SpecialPlatform
{
    public WallUnitType unitType;
}

/// <summary>A platform whose tower is not built yet in this wave.</summary>
public struct Deferred
{
    /// <summary>The first wave of this castle in which the tower stands.</summary>
    public int builtFrom;
}

/// <summary>A defender stands on the platform or is on the way to it.</summary>
public struct HasAssignedUnit;

/// <summary>The health of the wall, an enemy or the whole wave. On a platform: the progress of its repair.</summary>
public struct Health
{
    public float startAmount, currentAmount;
}

/// <summary>The tower trembles before it breaks.</summary>
public struct PreparesDestroy;

/// <summary>The tower is broken or about to break.</summary>
public struct Destroying
{
    /// <summary><see cref="Tasks.TowerTask"/> has counted the tower's broken time up to this second of the battle.</summary>
    public long startDestroyTime;
}

/// <summary>The commandant is repairing the tower.</summary>
public struct Heal;

public struct Fire;

/// <summary>Marks that a tower has broken or burnt in this battle. Until then, fires prefer unmanned towers.</summary>
public struct FirstDebuff;
