using Tarrowind.Bulwarth.Configuration;
using Tarrowind.Bulwarth.Saving;
using Tarrowind.Bulwarth.World.Shopping;
using Tarrowind.Bulwarth.World.Upgrading;
using Tarrowind.GameCore.Features.Save;

namespace Tarrowind.Bulwarth.World;

/// <summary>
/// An ordinary player's way to a wave: he goes to each new castle as soon as it opens, and always buys the cheapest upgrade that
/// he can afford.
/// </summary>
public sealed class Journey
{
    private static readonly UpgradeType[]
        forGold =
        [
            UpgradeType.Archer, UpgradeType.Thrower, UpgradeType.Magician, UpgradeType.Wall,
            UpgradeType.ArcherProbabilityCriticalHitLvl, UpgradeType.ThrowerProbabilityCriticalHitLvl,
            UpgradeType.MagicianProbabilityCriticalHitLvl, UpgradeType.AllUnitUpgradesProbabilityCriticalHitLvl,
        ],
        forSkillPoints = [UpgradeType.AddUnitsDmg, UpgradeType.Production, UpgradeType.TowerHeal];

    private readonly GameConfiguration config;
    private readonly UpgradeShop shop;

    /// <summary>It ends in the city, with the reward of the last wave in his hands.</summary>
    public Journey(int wave, GameConfiguration config)
    {
        this.config = config;
        Upgrades = new UpgradingManager(new UpgradingState(), config, new SavesInMemory());
        shop = new UpgradeShop(config, Battles, Upgrades, Shopping);
        while (Battles.Level < wave - 1)
        {
            BuyUpgrades();
            Win();
        }
    }

    public BattleSaveState Battles { get; } = new();

    public ShoppingManager Shopping { get; } = new(new ShoppingState(), new SavesInMemory());

    public UpgradingManager Upgrades { get; }

    /// <param name="more">What he buys on top, after losing.</param>
    public void BuyUpgrades(int more = 0)
    {
        while (shop.Buy(Cheapest(forGold, Payment.Gold), Payment.Gold)) { }
        while (shop.Buy(Cheapest(forSkillPoints, Payment.SkillPoints), Payment.SkillPoints)) { }
        for (; more > 0; more--)
        {
            var wanted = Cheapest(forGold, Payment.Gold);
            Shopping.AddMoney(shop.Price(wanted, Payment.Gold) ?? 0);
            shop.Buy(wanted, Payment.Gold);
        }
    }

    private void Win()
    {
        Battles.Level++;
        Battles.CastleWave++;
        Battles.MoveOn(config);

        var reward = config.collections.waves.At(Battles.Level).winReward;
        Shopping.AddMoney(reward.money);
        Upgrades.State.SkillPoints += reward.tokens;
    }

    private UpgradeType Cheapest(UpgradeType[] choice, Payment payment) =>
        choice.Where(shop.IsOpen).MinBy(upgrade => shop.Price(upgrade, payment) ?? double.MaxValue);
}
