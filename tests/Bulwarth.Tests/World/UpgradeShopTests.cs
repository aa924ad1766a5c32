/*
 * Buys upgrades through UpgradeShop and checks the price, the balance, the level reached and the
 * effect in battle. The tests share one configuration, while xUnit creates the class anew for each
 * case, which gives it its own saves and world. A case first sets progress and balances directly,
 * then buys, then reads the result from the shop, from a second world over the same saves, or from
 * a simulated battle.
 */
using Tarrowind.Bulwarth.Configuration.Base;

namespace Tarrowind.Bulwarth.Tests.World;

public sealed class UpgradeShopTests
{
    private static readonly GameConfiguration config = TestConfiguration.Load();

    private readonly SavesInMemory saves = new();
    private readonly WorldManagers world;

    public UpgradeShopTests() => world = new WorldManagers(config, saves);

    private BattleSaveState Battles => world.Battles;

    /// <summary>
    /// The columns after the reason are upgrade, currency, purse, steps already bought, waves won
    /// and whether the purchase succeeds. The first two rows enclose the price of 80 gold, and the
    /// rows for throwers and towers enclose the wave that opens them.
    /// </summary>
    [Theory]
    [InlineData("just enough gold", UpgradeType.Archer, Currency.Gold, 80, 0, 1, true)]
    [InlineData("a piece is missing", UpgradeType.Archer, Currency.Gold, 79, 0, 1, false)]
    [InlineData("paid with crystals", UpgradeType.Archer, Currency.Crystals, 1, 0, 1, true)]
    [InlineData("there is no further step", UpgradeType.Archer, Currency.Gold, 1_000_000, 12, 1, false)]
    [InlineData("before the first thrower", UpgradeType.Thrower, Currency.Gold, 1000, 0, 2, false)]
    [InlineData("after the first thrower", UpgradeType.Thrower, Currency.Gold, 1000, 0, 3, true)]
    [InlineData("towers do not break yet", UpgradeType.TowerHeal, Currency.SkillPoints, 9, 0, 10, false)]
    [InlineData("towers break", UpgradeType.TowerHeal, Currency.SkillPoints, 9, 0, 11, true)]
    [InlineData("it is not for sale for gold", UpgradeType.Production, Currency.Gold, 1000, 0, 1, false)]
    public void Sells_a_step_to_whoever_may_have_it_and_can_pay(
        string reason, UpgradeType upgrade, Currency currency, int purse, int level, int won, bool expected)
    {
        Battles.Level = won;
        Battles.CastleWave = won;
        // Raises the stored level of castle 1 directly, so that earlier steps neither need to be
        // affordable nor touch the purse.
        for (var i = 0; i < level; i++)
            world.Upgrades.State.GetStorageByKey(1).Raise(upgrade);
        world.Shopping.AddMoney(currency == Currency.Gold ? purse : 0);
        world.Shopping.AddCrystals(currency == Currency.Crystals ? purse : 0);
        world.Upgrades.State.SkillPoints = currency == Currency.SkillPoints ? purse : 0;
        // Must be read before buying, because afterwards the shop quotes the next step.
        var price = world.UpgradeShop.Price(upgrade, currency);

        Assert.True(expected == world.UpgradeShop.Buy(upgrade, currency), reason);

        // Only one of the three balances is filled, so their sum is what is left of the purse
        // whatever the currency. A refused purchase must leave both it and the level as they were.
        var left = world.Shopping.State.Money + world.Shopping.State.Crystals + world.Upgrades.State.SkillPoints;
        Assert.Equal(expected ? (level + 1, purse - price) : (level, purse), (world.UpgradeShop.GetUpgradeLevel(upgrade), left));
    }

    /// <summary>
    /// Compares the direct crystal price with buying gold first. If the best pack gave 100 gold for
    /// a crystal, an upgrade of 500 gold could cost at most 5 crystals. The least price is 1, so a
    /// cheap upgrade is never free.
    /// </summary>
    [Fact]
    public void For_an_ordinary_player_crystals_are_never_better_spent_on_gold_than_on_the_upgrade_itself()
    {
        Assert.All(Enumerable.Range(1, config.collections.waves.Count), static wave =>
        {
            var player = new Journey(wave, config).Player;
            // Packs without a crystal price are left out, as the next step divides by it.
            var packs = player.Shopping.ShopItems.Where(static item => item.crystalsPrice > 0);
            var goldForCrystal = packs.Max(pack => (double)(player.Shopping.CalculateGoldForPack(pack) / pack.crystalsPrice));

            Assert.All(Journey.Upgrades.Where(player.UpgradeShop.IsOpen), upgrade =>
            {
                // An upgrade that isn't sold for crystals has a null price and is skipped.
                if (player.UpgradeShop.Price(upgrade, Currency.Crystals) is { } crystals)
                    Assert.InRange(crystals, 1, (double)player.UpgradeShop.Price(upgrade, Currency.Gold)! / goldForCrystal);
            });
        });
    }

    [Fact]
    public void An_upgrade_costs_the_same_crystals_however_far_the_player_has_come()
    {
        var prices = new[] { 1, 15, 59 }.Select(won =>
        {
            // Changes only the level, within one castle, so a price that is derived from the
            // player's progress would give more than one distinct value.
            Battles.Level = won;
            return world.UpgradeShop.Price(UpgradeType.Wall, Currency.Crystals);
        });

        Assert.Single(prices.Distinct());
    }

    [Fact]
    public void What_is_bought_is_there_after_a_restart_and_only_in_its_castle()
    {
        Battles.Level = 25;
        Battles.Castle = 2;
        world.Shopping.AddMoney(10_000);
        world.Upgrades.State.SkillPoints = 3;
        world.UpgradeShop.Buy(UpgradeType.Wall, Currency.Gold);
        world.UpgradeShop.Buy(UpgradeType.AllUnitUpgradesProbabilityCriticalHitLvl, Currency.Gold);
        world.UpgradeShop.Buy(UpgradeType.Production, Currency.SkillPoints);
        world.UpgradeShop.Buy(UpgradeType.Production, Currency.SkillPoints);

        // Nothing is saved explicitly before this, so the purchases must have reached the saves by
        // themselves.
        var later = new WorldManagers(config, saves);

        Assert.Equal(world.Shopping.State.Money, later.Shopping.State.Money);
        // Two steps of production cost one skill point each: 1 of 3 is left, and 2 count as spent
        // in castle 2.
        Assert.Equal((1, 2), (later.Upgrades.State.SkillPoints, later.Upgrades.GetWastedPerksInCastle(2)));
        // The magician's level stands for the upgrade of all units, which must have raised it
        // although it was not bought by that name.
        UpgradeType[] upgrades = [UpgradeType.Wall, UpgradeType.MagicianProbabilityCriticalHitLvl, UpgradeType.Production];
        Assert.Equal([1, 1, 2], upgrades.Select(later.UpgradeShop.GetUpgradeLevel));
        later.Battles.Castle = 3;
        Assert.Equal([0, 0, 0], upgrades.Select(later.UpgradeShop.GetUpgradeLevel));
    }

    [Fact]
    public void The_next_battle_is_fought_with_what_the_city_promises()
    {
        world.Shopping.AddMoney(1000);
        world.Upgrades.State.SkillPoints = 1;
        foreach (var upgrade in new[] { UpgradeType.Archer, UpgradeType.Wall, UpgradeType.ArcherProbabilityCriticalHitLvl })
            Assert.True(world.UpgradeShop.Buy(upgrade, Currency.Gold));
        Assert.True(world.UpgradeShop.Buy(UpgradeType.AddUnitsDmg, Currency.SkillPoints));

        // The battle is created after the purchases, from the same world, so it starts with the
        // levels just bought.
        var battle = new UnwatchedBattle(world);
        battle.World.AddToAll<Clicked>(battle.World.Filter<Barracks>());
        battle.Run(5);

        Filter walls = battle.World.Filter<Wall>(), archers = battle.World.Filter<WallUnit>();
        Assert.Equal(config.data.wall.health.At(1, level: 1), battle.World.Get<Health>(walls.First).startAmount);
        // The dps in battle is the strength that the shop shows plus the bonus of one level of
        // AddUnitsDmg. Leaving out either part would let the city promise something else than the
        // battle delivers.
        Assert.Equal(world.UpgradeShop.Strength(UpgradeType.Archer) + config.data.unitsCommon.addDps.At(1, level: 1),
            battle.World.Get<Combatant>(archers.First).dps);
        Assert.Equal(world.UpgradeShop.Strength(UpgradeType.ArcherProbabilityCriticalHitLvl),
            battle.World.Get<CriticalHit>(archers.First).probability);
    }
}
