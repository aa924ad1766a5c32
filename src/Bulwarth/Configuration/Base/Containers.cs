/*
 * Gives each kind of configuration entity a container of its own. The loading and lookup are
 * inherited from EntitiesContainer; a class here supplies CreateEntity, which turns one node into
 * an entity, and says through needsOne whether at least one is required. To add a kind, follow the
 * same pattern. Only WaveBaseDataContainer has a lookup rule of its own.
 */
using Sources.Configuration.Base;

namespace Tarrowind.Bulwarth.Configuration.Base;

public sealed class UpgradePriceBaseDataContainer(ConfigNode json) : EntitiesContainer<UpgradePriceBase>(json, needsOne: true)
{
    /// <summary>
    /// This json is the node of a single entity. It hides the constructor's parameter of the same
    /// name, which is the node for the whole container.
    /// </summary>
    protected override UpgradePriceBase CreateEntity(ConfigNode json) => new(json);
}

public sealed class WallUnitBaseDataContainer(ConfigNode json) : EntitiesContainer<WallUnitBase>(json, needsOne: true)
{
    protected override WallUnitBase CreateEntity(ConfigNode json) => new(json);
}

/// <summary>
/// Holds a different entity type from the container of critical hit probabilities below, so the two
/// can't be swapped by mistake.
/// </summary>
public sealed class WallUnitUpgradesCriticalHitBaseDataContainer(ConfigNode json)
    : EntitiesContainer<WallUnitUpgradeBaseCriticalHit>(json, needsOne: true)
{
    protected override WallUnitUpgradeBaseCriticalHit CreateEntity(ConfigNode json) => new(json);
}

public sealed class WallUnitUpgradesProbabilityCriticalHitBaseDataContainer(ConfigNode json)
    : EntitiesContainer<WallUnitUpgradeBaseProbabilityCriticalHit>(json, needsOne: true)
{
    protected override WallUnitUpgradeBaseProbabilityCriticalHit CreateEntity(ConfigNode json) => new(json);
}

public sealed class EnemyUnitBaseDataContainer(ConfigNode json) : EntitiesContainer<EnemyUnitBase>(json, needsOne: true)
{
    protected override EnemyUnitBase CreateEntity(ConfigNode json) => new(json);
}

public sealed class BuildingBaseDataContainer(ConfigNode json) : EntitiesContainer<BuildingBase>(json, needsOne: true)
{
    protected override BuildingBase CreateEntity(ConfigNode json) => new(json);
}

public sealed class BoosterBaseDataContainer(ConfigNode json) : EntitiesContainer<BoosterBase>(json, needsOne: true)
{
    protected override BoosterBase CreateEntity(ConfigNode json) => new(json);
}

/// <summary>
/// Leaves needsOne at its default, unlike the containers above.
/// </summary>
public sealed class LevelBaseDataContainer(ConfigNode json) : EntitiesContainer<LevelBase>(json)
{
    protected override LevelBase CreateEntity(ConfigNode json) => new(json);
}

public sealed class CastleBaseDataContainer(ConfigNode json) : EntitiesContainer<CastleBase>(json, needsOne: true)
{
    protected override CastleBase CreateEntity(ConfigNode json) => new(json);
}

public sealed class FortuneOutcomeBaseDataContainer(ConfigNode json) : EntitiesContainer<OutcomeBase>(json, needsOne: true)
{
    protected override OutcomeBase CreateEntity(ConfigNode json) => new(json);
}

/// <summary>
/// Artifacts refer to entries of the stat container below by id, so the ids in both have to agree.
/// </summary>
public sealed class ArtifactBaseDataContainer(ConfigNode json) : EntitiesContainer<ArtifactBase>(json)
{
    protected override ArtifactBase CreateEntity(ConfigNode json) => new(json);
}

public sealed class ArtifactStatBaseDataContainer(ConfigNode json) : EntitiesContainer<ArtifactStatBase>(json)
{
    protected override ArtifactStatBase CreateEntity(ConfigNode json) => new(json);
}

/// <summary>
/// The entity is a type nested in ShopItem, not ShopItem itself.
/// </summary>
public sealed class ShopItemBaseContainer(ConfigNode json) : EntitiesContainer<ShopItem.ShopItemData>(json)
{
    protected override ShopItem.ShopItemData CreateEntity(ConfigNode json) => new(json);
}

public sealed class GoldMineBaseDataContainer(ConfigNode json) : EntitiesContainer<GoldMineBase>(json, needsOne: true)
{
    protected override GoldMineBase CreateEntity(ConfigNode json) => new(json);
}

/// <summary>
/// Looks waves up by id, so the ids should run from 1 to Count. With 10 waves, wave 7 asks for id 7
/// and wave 12 for id 10. If no wave has the id, the last entity is returned, which relies on the
/// container not being empty.
/// </summary>
public sealed class WaveBaseDataContainer(ConfigNode json) : EntitiesContainer<WaveBase>(json, needsOne: true)
{
    /// <summary>The wave with this number, counted from 1. Beyond the last wave, the last one repeats.</summary>
    public WaveBase At(int wave) => GetById(Math.Min(Count, wave)) ?? LastEntity!;

    protected override WaveBase CreateEntity(ConfigNode json) => new(json);
}

/// <summary>
/// Like the shop items, these are entities of a nested type, OfferIapsData; the offers themselves
/// are in the container below.
/// </summary>
public sealed class OfferIapsContainer(ConfigNode json) : EntitiesContainer<OfferIapsBase.OfferIapsData>(json)
{
    protected override OfferIapsBase.OfferIapsData CreateEntity(ConfigNode json) => new(json);
}

public sealed class OffersContainer(ConfigNode json) : EntitiesContainer<OffersBase>(json)
{
    protected override OffersBase CreateEntity(ConfigNode json) => new(json);
}
