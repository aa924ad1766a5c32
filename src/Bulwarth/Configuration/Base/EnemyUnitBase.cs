namespace Tarrowind.Bulwarth.Configuration.Base;

/// <summary>One kind of enemy. Each wave sets the health and damage of its own enemies.</summary>
public sealed class EnemyUnitBase(ConfigNode json) : BaseEntity(json)
{
    public readonly float dps = json["dps"].Float();
    public readonly float health = json["health"].Float();
    public readonly float firstAttackDelay = json["first_attack_delay"].Float();

    /// <summary>
    /// The farthest from the wall that the enemy may stop. It comes up to <see cref="positionDeviation"/> closer, at random.
    /// </summary>
    public readonly float attackRadius = json["attack_radius"].Float();

    public readonly float positionDeviation = json["position_deviation"].Float();
    public readonly float moveSpeed = json["move_speed"].Float();
    public readonly bool isBoss = json["is_boss"].Bool(false);
}
