namespace Sources.Configuration.Base;

public sealed class WallUnitUpgradeBaseCriticalHit(ConfigNode json) : BaseEntity(json)
{
    /// <summary>By level. A critical hit adds the ordinary damage of one second plus this many.</summary>
    public readonly CastleUpgradeValuesBase[] criticalHitLvl = json["critical_hit"].ByCastle();

    public readonly int unlockLevel = json["unlock_level"].Int();
}

public sealed class WallUnitUpgradeBaseProbabilityCriticalHit(ConfigNode json) : BaseEntity(json)
{
    /// <summary>From 0 to 1, by level.</summary>
    public readonly CastleUpgradeValuesBase[] probabilityCriticalHitLvl = json["probability_critical_hit"].ByCastle();

    public readonly int unlockLevel = json["unlock_level"].Int();
}
