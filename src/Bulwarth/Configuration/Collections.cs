namespace Tarrowind.Bulwarth.Configuration;

/// <summary>The configuration's records, by id. Arrays of values by castle begin with castle 1.</summary>
public sealed class Collections(ConfigNode main, ConfigNode wavesFile, ConfigNode offersFile)
{
    /// <summary>By <see cref="World.Upgrading.UpgradeType"/>.</summary>
    public readonly UpgradePriceBaseDataContainer upgradePrices = new(main["upgrade_prices"]);

    /// <summary>By kind of defender: archer 1, thrower 2, magician 3.</summary>
    public readonly WallUnitBaseDataContainer units = new(main["units"]);

    /// <summary>Archer 12, thrower 13, magician 14.</summary>
    public readonly WallUnitUpgradesCriticalHitBaseDataContainer UpgradeCriticalHitUnits = new(main["upgradeUnitsCriticalHit"]);

    /// <summary>Archer 15, thrower 16, magician 17.</summary>
    public readonly WallUnitUpgradesProbabilityCriticalHitBaseDataContainer UpgradesProbabilityCriticalHitUnits =
        new(main["upgradeUnitsProbabilityCriticalHit"]);

    public readonly EnemyUnitBaseDataContainer enemies = new(main["enemies"]);

    /// <summary>Barracks 101, hospital 102, armory 103, guild 104, warehouse 105, well 106, obelisk 107.</summary>
    public readonly BuildingBaseDataContainer buildings = new(main["buildings"]);

    /// <summary>By <see cref="Battle.Model.BoosterType"/>.</summary>
    public readonly BoosterBaseDataContainer boosters = new(main["boosters"]);

    public readonly LevelBaseDataContainer levels = new(main["levels"]);
    public readonly CastleBaseDataContainer castles = new(main["castles"]);
    public readonly FortuneOutcomeBaseDataContainer outcomes = new(main["fortune_outcomes"]);
    public readonly ArtifactBaseDataContainer artifacts = new(main["artifacts"]);
    public readonly ArtifactStatBaseDataContainer artifactStats = new(main["artifact_stats"]);
    public readonly ShopItemBaseContainer shopItems = new(main["shop_items"]);

    /// <summary>By castle.</summary>
    public readonly GoldMineBaseDataContainer goldMines = new(main["gold_mine"]);

    /// <summary>Numbered from 1 without gaps. The last wave repeats.</summary>
    public readonly WaveBaseDataContainer waves = new(wavesFile["waves"]);

    public readonly OfferIapsContainer offerIapsBases = new(offersFile["offer_iaps"]);
    public readonly OffersContainer offersBases = new(offersFile["offers"]);
    public readonly OfferDefaults offerDefaults = new(offersFile["offer_defaults"]);
}
