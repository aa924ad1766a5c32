using Tarrowind.Bulwarth.Configuration;
using Tarrowind.Bulwarth.Saving;
using Tarrowind.Bulwarth.World.Upgrading;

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

    /// <summary>It ends in the city, with the reward of the last wave in his hands.</summary>
    /// <param name="seed">For the battle that follows.</param>
    public Journey(int wave, GameConfiguration config, int seed = 1)
    {
        Player = new WorldManagers(config, new BattleSaveState(), seed);
        while (Player.Battles.Level < wave - 1)
        {
            BuyUpgrades();
            Win();
        }
    }

    /// <summary>All that he has by now.</summary>
    public WorldManagers Player { get; }

    private UpgradeShop Shop => Player.UpgradeShop;

    /// <param name="more">What he buys on top, after losing.</param>
    public void BuyUpgrades(int more = 0)
    {
        while (Shop.Buy(Cheapest(forGold, Payment.Gold), Payment.Gold)) { }
        while (Shop.Buy(Cheapest(forSkillPoints, Payment.SkillPoints), Payment.SkillPoints)) { }
        for (; more > 0; more--)
        {
            var wanted = Cheapest(forGold, Payment.Gold);
            Player.Shopping.AddMoney(Shop.Price(wanted, Payment.Gold) ?? 0);
            Shop.Buy(wanted, Payment.Gold);
        }
    }

    private void Win()
    {
        Player.Battles.Level++;
        Player.Battles.CastleWave++;
        Player.Battles.MoveOn(Player.Config);

        var reward = Player.Config.collections.waves.At(Player.Battles.Level).winReward;
        Player.Shopping.AddMoney(reward.money);
        Player.Upgrades.State.SkillPoints += reward.tokens;
    }

    private UpgradeType Cheapest(UpgradeType[] choice, Payment payment) =>
        choice.Where(Shop.IsOpen).MinBy(upgrade => Shop.Price(upgrade, payment) ?? double.MaxValue);
}
