namespace Tarrowind.Bulwarth.Configuration.Base;

/// <summary>One kind of defender.</summary>
public sealed class WallUnitBase(ConfigNode json) : BaseEntity(json)
{
    public readonly string name = json["name"].Text();
    public readonly int unlockLevel = json["unlock_level"].Int();
    public readonly CastleUpgradeValuesBase[] health = json["health"].ByCastle();

    /// <summary>Damage per second, by level of this kind's upgrade.</summary>
    public readonly CastleUpgradeValuesBase[] dps = json["dps"].ByCastle();

    /// <summary>Seconds that a delivery lasts, until the defender's next request.</summary>
    public readonly float minUseTime = json["min_use_time"].Float(), maxUseTime = json["max_use_time"].Float();

    /// <summary>How far in front of the wall enemies can be hit.</summary>
    public readonly float attackRadius = json["attack_radius"].Float();

    public readonly float moveSpeed = json["move_speed"].Float();
}
