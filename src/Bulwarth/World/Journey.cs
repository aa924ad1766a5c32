using Tarrowind.Bulwarth.Configuration;
using Tarrowind.Bulwarth.Model.Utils;
using Tarrowind.Bulwarth.Saving;
using Tarrowind.Bulwarth.World.Upgrading;

namespace Tarrowind.Bulwarth.World;

/// <summary>
/// An ordinary player's way to a wave: he goes to each new castle as soon as it opens, and always buys the cheapest upgrade that
/// he can afford.
/// </summary>
public sealed class Journey
{
    private const UpgradeType CriticalHits = UpgradeType.AllUnitUpgradesProbabilityCriticalHitLvl;

    private static readonly UpgradeType[]
        forGold = [UpgradeType.Archer, UpgradeType.Thrower, UpgradeType.Magician, UpgradeType.Wall, CriticalHits],
        forSkillPoints = [UpgradeType.AddUnitsDmg, UpgradeType.Production, UpgradeType.TowerHeal];

    private readonly GameConfiguration config;
    private readonly PriceResolver prices;
    private double gold;

    /// <param name="more">Upgrades that he buys on top, after losing.</param>
    public Journey(int wave, GameConfiguration config, int more = 0)
    {
        (this.config, prices) = (config, new PriceResolver(config, Battles));
        while (Battles.Level < wave - 1)
            Win();
        for (; more > 0; more--)
            Buy(forGold, double.MaxValue);
    }

    public BattleSaveState Battles { get; } = new();

    public UpgradingState Upgrades { get; } = new();

    /// <summary>For the castle that he is in.</summary>
    public UpgradesStorage Bought => Upgrades.GetStorageByKey(Battles.Castle);

    private void Win()
    {
        Battles.Level++;
        Battles.CastleWave++;
        Battles.MoveOn(config);

        var reward = config.collections.waves.At(Battles.Level).winReward;
        gold += reward.money;
        Upgrades.SkillPoints += reward.tokens;
        while (Buy(forGold, gold) is { } price)
            gold -= price;
        while (Buy(forSkillPoints, Upgrades.SkillPoints) is { } points)
            Upgrades.SkillPoints -= (int)points;
    }

    /// <returns>The price, or null when he cannot pay or has everything.</returns>
    private double? Buy(UpgradeType[] choice, double most)
    {
        (UpgradeType Upgrade, double Price)? cheapest = null;
        foreach (var upgrade in choice)
        {
            var level = Bought.GetLevelByType(upgrade == CriticalHits ? UpgradeType.ArcherProbabilityCriticalHitLvl : upgrade);
            if (!prices.CanBuyUpgrade(level, upgrade) || !IsUseful(upgrade))
                continue;
            var price = (double)prices.UpgradePrice(level, upgrade, isHard: false) + prices.TokenPrice(level, upgrade);
            if (price <= most && !(cheapest?.Price <= price))
                cheapest = (upgrade, price);
        }

        if (cheapest is not var (bought, paid))
            return null;
        Bought.Raise(bought);
        return paid;
    }

    private bool IsUseful(UpgradeType upgrade) => upgrade switch
    {
        UpgradeType.Thrower or UpgradeType.Magician =>
            config.collections.units.GetById((int)upgrade)!.unlockLevel <= Battles.Level,
        UpgradeType.TowerHeal => config.data.wall.unlockDestroyLevel <= Battles.Level,
        _ => true,
    };
}
