namespace Tarrowind.Bulwarth.Battle.Model.Components;

public struct Combatant
{
    /// <summary>Damage per second.</summary>
    public float dps;
}

/// <summary>How far a defender can hit, or how far away an enemy halts. Measured from the front line.</summary>
public struct AttackRadius
{
    public float distance;
}

public struct CanAttack;

/// <summary>The damage that the entity takes in this tick, from all sources together.</summary>
public struct ApplyDamage
{
    public float amount;
}

/// <summary>A dead enemy, or the wall once the battle is lost, even if by a failed task.</summary>
public struct Defeated;

public struct Shot
{
    public Entity owner, target;
}

/// <summary>Marks where an enemy's shot has struck the wall. For the views, which remove it.</summary>
public struct TowerShotDamage
{
    public Entity shot;
}

/// <summary>The enemy winces. For the views, which remove it.</summary>
public struct GotDamage;

/// <summary>The enemy cries out. For the views, which remove it.</summary>
public struct VoiceDamage;
