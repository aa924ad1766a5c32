namespace Tarrowind.Bulwarth.Battle.Model.Components.Enemies;

public struct Enemy
{
    public int id;
}

public struct Boss;

/// <summary>The enemy has appeared on the field.</summary>
public struct Ready;

/// <summary>The enemy has reached the wall and attacks it.</summary>
public struct OnPosition;

/// <summary>At least one defender aims at this enemy in the current tick.</summary>
public struct Damagable;

/// <summary>The enemy is sure to leave gold behind, because a task needs it.</summary>
public struct MoneyGuarantee;

public struct TrophyGuarantee;

/// <summary>The single entity that stands for the whole wave. Its <see cref="Health"/> is that of all enemies together.</summary>
public struct Enemies;

/// <summary>The number of the wave within its castle, from 0. On the <see cref="Enemies"/> entity.</summary>
public struct Level
{
    public int value;
}

/// <summary>On a defender's shot: the damage number to show over the enemy that it hits.</summary>
public struct VisualDamage
{
    public float amount;
    public bool isCritical;
}

/// <summary>On a defender: critical damage to add to the number that the next shot shows.</summary>
public struct VisualCriticalHit
{
    public float amount;
}
