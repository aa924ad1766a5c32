namespace Sources.Configuration.Base;

public sealed class WallUnitUpgradeBaseCriticalHit(ConfigNode json) : BaseEntity(json)
{
    /// <summary>The share by which a critical hit is stronger than a second of attack, by level.</summary>
    public readonly CastleUpgradeValuesBase[] criticalHitLvl = json["critical_hit"].ByCastle();

    public readonly int unlockLevel = json["unlock_level"].Int();
}

public sealed class WallUnitUpgradeBaseProbabilityCriticalHit(ConfigNode json) : BaseEntity(json)
{
    /// <summary>From 0 to 1, by level.</summary>
    public readonly CastleUpgradeValuesBase[] probabilityCriticalHitLvl = json["probability_critical_hit"].ByCastle();

    public readonly int unlockLevel = json["unlock_level"].Int();
}
