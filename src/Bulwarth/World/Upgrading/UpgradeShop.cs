using Tarrowind.Bulwarth.Model.Utils;

namespace Tarrowind.Bulwarth.World.Upgrading;

/// <summary>Sells the upgrades of the player's current castle, one step at a time.</summary>
public sealed class UpgradeShop(
    GameConfiguration config, IBattleSaveState save, UpgradingManager upgrades, ShoppingManager shopping,
    AnalyticsManager analytics)
{
    private readonly PriceResolver prices = new(config, save);

    private UpgradesStorage Bought => upgrades.State.GetStorageByKey(save.Castle);

    /// <summary>In the first castle critical hits are sold for each kind of defender, later for all kinds together.</summary>
    private bool SellsCriticalHitsTogether => save.Castle > 1;

    /// <summary>Whether this castle sells the upgrade. False while the thing that it improves is locked.</summary>
    public bool IsOpen(UpgradeType upgrade) => upgrade switch
    {
        UpgradeType.Thrower or UpgradeType.Magician => config.collections.units[(int)upgrade].unlockLevel <= save.Level,
        UpgradeType.TowerHeal => config.data.wall.unlockDestroyLevel <= save.Level,
        UpgradeType.ArcherProbabilityCriticalHitLvl => !SellsCriticalHitsTogether,
        UpgradeType.ThrowerProbabilityCriticalHitLvl => !SellsCriticalHitsTogether && IsOpen(UpgradeType.Thrower),
        UpgradeType.MagicianProbabilityCriticalHitLvl => !SellsCriticalHitsTogether && IsOpen(UpgradeType.Magician),
        UpgradeType.AllUnitUpgradesProbabilityCriticalHitLvl => SellsCriticalHitsTogether,
        _ => true,
    };

    public int GetUpgradeLevel(UpgradeType upgrade) => Bought.GetLevelByType(upgrade.Leader());

    public int GetMaximalLevel(UpgradeType upgrade) => prices.GetMaximalLevel(upgrade);

    /// <summary>Whether there is a next step, affordable or not.</summary>
    public bool CanBuyUpgrade(UpgradeType upgrade) => prices.CanBuyUpgrade(GetUpgradeLevel(upgrade), upgrade);

    /// <summary>The price of the next step; null if there is none, or it isn't sold for this currency.</summary>
    public double? Price(UpgradeType upgrade, Currency currency)
    {
        var level = GetUpgradeLevel(upgrade);
        if (!prices.CanBuyUpgrade(level, upgrade))
            return null;
        var tokens = prices.TokenPrice(level, upgrade);
        var crystals = prices.UpgradePrice(level, upgrade, isHard: true);
        var gold = prices.UpgradePrice(level, upgrade, isHard: false);
        return currency switch
        {
            Currency.SkillPoints => tokens > 0 ? tokens : null,
            Currency.Crystals => tokens == 0 && crystals > 0 ? crystals : null,
            // A step without any price is free.
            _ => tokens == 0 && (gold > 0 || crystals == 0) ? gold : null,
        };
    }

    public bool CanPay(UpgradeType upgrade, Currency currency) => Price(upgrade, currency) is { } price && currency switch
    {
        Currency.SkillPoints => upgrades.IsEnoughTokens((int)price),
        Currency.Crystals => shopping.IsEnoughCrystals(price),
        _ => shopping.IsEnoughMoney(price),
    };

    /// <summary>
    /// The upgrade's effect: a defender's damage per second, what is added to everyone's damage, the chance of a critical hit, or
    /// the gain in speed (0.5 is 50% faster). Null for other upgrades.
    /// </summary>
    /// <param name="more">Steps beyond the player's current level. After the last step the effect stays the same.</param>
    public float? Strength(UpgradeType upgrade, int more = 0)
    {
        var all = config.collections;
        var id = (int)upgrade.Leader();
        var level = GetUpgradeLevel(upgrade) + more;
        switch (upgrade)
        {
            case UpgradeType.AddUnitsDmg:
                return config.data.unitsCommon.addDps.At(save.Castle, level);
            case UpgradeType.TowerHeal:
                return config.data.tower.hps.At(save.Castle, level) / config.data.tower.hps.At(save.Castle, 0) - 1;
            case UpgradeType.Production:
                // All buildings gain about the same, so the first one will do.
                var seconds = all.buildings.First().productionTime;
                return seconds.At(save.Castle, 0) / seconds.At(save.Castle, level) - 1;
        }

        var table = all.units.GetById(id)?.dps ?? all.UpgradesProbabilityCriticalHitUnits.GetById(id)?.probabilityCriticalHitLvl;
        return table?.At(save.Castle, level);
    }

    /// <returns>Whether the next step was bought. If not, nothing has changed.</returns>
    public bool Buy(UpgradeType upgrade, Currency currency)
    {
        if (!IsOpen(upgrade) || !CanPay(upgrade, currency))
            return false;
        Pay(Price(upgrade, currency)!.Value, currency);
        Bought.Raise(upgrade);
        Report(upgrade);
        upgrades.Save();
        return true;
    }

    private void Pay(double price, Currency currency)
    {
        switch (currency)
        {
            case Currency.SkillPoints:
                if (upgrades.SpendTokens((int)price))
                    Bought.SkillPoints += (int)price;
                break;
            case Currency.Crystals:
                shopping.SpendCrystals(price);
                break;
            default:
                shopping.SpendMoney(price);
                break;
        }
    }

    private void Report(UpgradeType upgrade)
    {
        var level = GetUpgradeLevel(upgrade);
        switch (upgrade)
        {
            case UpgradeType.Archer or UpgradeType.Thrower or UpgradeType.Magician:
                analytics.UpgradeUnit((WallUnitType)upgrade, level);
                break;
            case UpgradeType.Wall:
                analytics.UpgradeWall(level);
                break;
            case UpgradeType.TowerHeal or UpgradeType.Production or UpgradeType.ExtraSlot or UpgradeType.AddUnitsDmg:
                analytics.UpgradePerk((int)upgrade, level);
                break;
            case >= UpgradeType.ArcherProbabilityCriticalHitLvl and <= UpgradeType.MagicianProbabilityCriticalHitLvl:
                analytics.UpgradeProbabilityCriticalHitRateUnit(
                    WallUnitType.Archer + (upgrade - UpgradeType.ArcherProbabilityCriticalHitLvl), level);
                break;
            case UpgradeType.AllUnitUpgradesProbabilityCriticalHitLvl:
                analytics.UpgradeAllUnitProbabilityCriticalHitRate(level);
                break;
        }
    }
}
