namespace Tarrowind.Bulwarth.Battle.Model.Components.Enemies;

public struct Enemy
{
    public int id;
}

public struct Boss;

/// <summary>Has appeared on the field.</summary>
public struct Ready;

/// <summary>Stands before the wall and attacks it.</summary>
public struct OnPosition;

/// <summary>Some defender aims at it in this run.</summary>
public struct Damagable;

/// <summary>Leaves gold behind, as a task needs it.</summary>
public struct MoneyGuarantee;

public struct TrophyGuarantee;

/// <summary>All enemies as one, whose <see cref="Health"/> is that of them all. There is one.</summary>
public struct Enemies;

/// <summary>Which wave of this castle they are, from 0. On all enemies as one.</summary>
public struct Level
{
    public int value;
}

/// <summary>A number that flies up. For the views, which remove it.</summary>
public struct VisualDamage
{
    public float amount;
    public bool isCritical;
}

/// <summary>On a defender: how much more its next shot will show.</summary>
public struct VisualCriticalHit
{
    public float amount;
}
