namespace Tarrowind.Bulwarth.World;

/// <summary>
/// An ordinary player's way to a wave: he goes to each new castle as soon as it opens, takes every reward that he is offered,
/// loses now and then, and always buys the cheapest upgrade that he can afford.
/// </summary>
public sealed class Journey
{
    /// <summary>He needs two attempts for every fifth wave.</summary>
    private const int WavesPerDefeat = 5;

    private static readonly UpgradeType[] wanted =
    [
        UpgradeType.Archer, UpgradeType.Thrower, UpgradeType.Magician, UpgradeType.Wall,
        UpgradeType.ArcherProbabilityCriticalHitLvl, UpgradeType.ThrowerProbabilityCriticalHitLvl,
        UpgradeType.MagicianProbabilityCriticalHitLvl, UpgradeType.AllUnitUpgradesProbabilityCriticalHitLvl,
        UpgradeType.AddUnitsDmg, UpgradeType.Production, UpgradeType.TowerHeal,
    ];

    /// <summary>Crystals come when it has grown to 1: at a chance of a quarter, every fourth time.</summary>
    private double luck;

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
        foreach (var payment in Enum.GetValues<Payment>())
            while (Shop.Buy(Cheapest(payment), payment)) { }
        for (; more > 0; more--)
        {
            var next = Cheapest(Payment.Gold);
            Player.Shopping.AddMoney(Shop.Price(next, Payment.Gold) ?? 0);
            Shop.Buy(next, Payment.Gold);
        }
    }

    private void Win()
    {
        Player.Battles.Level++;
        Player.Battles.CastleWave++;
        Player.Battles.MoveOn(Player.Config);

        var wave = Player.Config.collections.waves.At(Player.Battles.Level);
        Take(wave.winReward);
        if (wave.Id % WavesPerDefeat == 0)
            Take(wave.looseReward);
    }

    /// <summary>The little that lies on the field is left out.</summary>
    private void Take(WaveRewardBase reward)
    {
        Player.Shopping.AddMoney(reward.money + reward.bonusMoney);
        Player.Upgrades.State.SkillPoints += reward.tokens;
        luck += reward.crystalProb;
        if (luck < 1)
            return;
        luck--;
        Player.Shopping.AddCrystals(reward.crystals);
    }

    private UpgradeType Cheapest(Payment payment) =>
        wanted.Where(Shop.IsOpen).MinBy(upgrade => Shop.Price(upgrade, payment) ?? double.MaxValue);
}
