namespace Tarrowind.Bulwarth.Battle.Model.Components;

public struct Combatant
{
    /// <summary>Damage a second.</summary>
    public float dps;
}

/// <summary>Measured from the front line: of a defender how far it reaches, of an enemy how far off it halts.</summary>
public struct AttackRadius
{
    public float distance;
}

public struct CanAttack;

/// <summary>Damage of this run, collected from all who deal it.</summary>
public struct ApplyDamage
{
    public float amount;
}

/// <summary>An enemy without health, or the wall when the battle is lost, be it by a task.</summary>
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
