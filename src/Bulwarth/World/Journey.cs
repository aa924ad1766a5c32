namespace Tarrowind.Bulwarth.World;

/// <summary>
/// Simulates an average player up to a given wave. They go to each new castle as soon as it opens, lose now and then, and always
/// buy the cheapest upgrade. They don't use the mine and the wheel.
/// </summary>
public sealed class Journey
{
    /// <summary>Every fifth wave takes two attempts.</summary>
    private const int WavesPerDefeat = 5;

    /// <summary>All upgrades that barracks, town hall and wall sell.</summary>
    public static readonly IReadOnlyList<UpgradeType> Upgrades =
    [
        UpgradeType.Archer, UpgradeType.Thrower, UpgradeType.Magician, UpgradeType.Wall,
        UpgradeType.ArcherProbabilityCriticalHitLvl, UpgradeType.ThrowerProbabilityCriticalHitLvl,
        UpgradeType.MagicianProbabilityCriticalHitLvl, UpgradeType.AllUnitUpgradesProbabilityCriticalHitLvl,
        UpgradeType.AddUnitsDmg, UpgradeType.Production, UpgradeType.TowerHeal,
    ];

    /// <summary>
    /// The sum of the chances of crystals. Crystals are paid each time it reaches 1, so a journey needs no random numbers.
    /// </summary>
    private double luck;

    /// <summary>Plays up to the city before <paramref name="wave"/>. The last reward is not yet spent.</summary>
    /// <param name="seed">For the battle that follows.</param>
    public Journey(int wave, GameConfiguration config, int seed = 1)
    {
        Player = new WorldManagers(config, random: new Randomizer(seed));
        while (Player.Battles.Level < wave - 1)
        {
            BuyUpgrades();
            Win();
        }
    }

    /// <summary>The player at the end of the journey.</summary>
    public WorldManagers Player { get; }

    private UpgradeShop Shop => Player.UpgradeShop;

    /// <summary>Spends gold, crystals and skill points until nothing is affordable.</summary>
    public static void BuyCheapestFirst(UpgradeShop shop)
    {
        foreach (var currency in Enum.GetValues<Currency>())
            while (shop.Buy(Cheapest(shop, currency), currency)) { }
    }

    /// <param name="more">Further gold upgrades, which the player gets for free.</param>
    public void BuyUpgrades(int more = 0)
    {
        BuyCheapestFirst(Shop);
        for (; more > 0; more--)
        {
            var next = Cheapest(Shop, Currency.Gold);
            Player.Shopping.AddMoney(Shop.Price(next, Currency.Gold) ?? 0);
            Shop.Buy(next, Currency.Gold);
        }
    }

    private void Win()
    {
        Player.Battles.WinWave(Player.Config);
        Player.Battles.MoveOn(Player.Config);

        var wave = Player.Config.collections.waves.At(Player.Battles.Level);
        Take(wave.winReward);
        if (wave.Id % WavesPerDefeat == 0)
            Take(wave.looseReward);
    }

    /// <summary>Gives the player a wave's reward. The little gold dropped on the battlefield is left out.</summary>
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

    private static UpgradeType Cheapest(UpgradeShop shop, Currency currency) =>
        Upgrades.Where(shop.IsOpen).MinBy(upgrade => shop.Price(upgrade, currency) ?? double.MaxValue);
}
