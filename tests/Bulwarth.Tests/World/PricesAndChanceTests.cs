/*
 * Checks castle prices, the arithmetic and parsing of CurrencyAmount, and weighted random choice.
 * The price test reads the loaded configuration and compares what PriceResolver returns with the
 * table itself, so new prices need no change here. The draw tests replace chance by Fixed, which
 * hands a chosen number to Randomizer and so makes the limits between weights testable.
 */
using Tarrowind.Bulwarth.Common.Utilities;
using Tarrowind.Bulwarth.Model;
using Tarrowind.Bulwarth.Model.Utils;
using Tarrowind.Bulwarth.World.Randomizers;

namespace Tarrowind.Bulwarth.Tests.World;

public sealed class PricesAndChanceTests
{
    [Fact]
    public void An_upgrade_has_a_price_up_to_its_last_level_in_each_castle()
    {
        const UpgradeType AllCritical = UpgradeType.AllUnitUpgradesProbabilityCriticalHitLvl;
        var config = TestConfiguration.Load();
        var prices = new PriceResolver(config, new BattleSaveState { Castle = 2 });
        // The castles array counts from zero, so index 1 belongs to castle 2, the castle set in
        // the state above. The archer's steps serve as reference for the upgrade of all units.
        var steps = config.collections.upgradePrices[(int)UpgradeType.ArcherProbabilityCriticalHitLvl].castles[1].prices;

        Assert.Equal<CurrencyAmount>(steps[^1].money, prices.UpgradePrice(steps.Length - 1, AllCritical, isHard: false));
        // Levels count from zero, so a level equal to the number of steps has no next step: buying
        // is refused and the price is 0.
        Assert.False(prices.CanBuyUpgrade(steps.Length, AllCritical));
        Assert.Equal(0, prices.UpgradePrice(steps.Length, AllCritical, isHard: true));
        Assert.True(prices.TokenPrice(0, UpgradeType.Production) > 0);
    }

    [Fact]
    public void Amounts_calculate_like_numbers_and_are_stored_as_something_else()
    {
        CurrencyAmount gold = 12.5;
        gold -= 3;
        Assert.Equal<CurrencyAmount>(9.5, gold);
        Assert.Equal<CurrencyAmount>(10, gold.Ceil());
        Assert.Equal<CurrencyAmount>(-10, (-gold).Floor());
        Assert.Equal(new CurrencyAmount(9.5).GetHashCode(), gold.GetHashCode());
        Assert.Equal((0, 1, -1), (CurrencyAmount.zero.Sign(), gold.Sign(), (-gold).Sign()));
        Assert.Equal(9.5, PDouble.Parse(gold.ToString()).Value);
        Assert.Equal<CurrencyAmount>(1234.5, new CurrencyAmount(" 1,234.5 ", false));
        Assert.Equal(CurrencyAmount.zero, new CurrencyAmount("much", false));
    }

    /// <summary>
    /// The weights add up to 0.4. A draw of 0.24 gives 0.096, which lies within the first 0.1 and
    /// picks index 1; 0.26 gives 0.104 and picks index 3. Draws of 0 and just below 1 must not hit
    /// the weightless entries at the ends.
    /// </summary>
    [Theory]
    [InlineData(0, 1)]
    [InlineData(0.24, 1)]
    [InlineData(0.26, 3)]
    [InlineData(0.99999994, 3)]
    public void What_has_no_weight_is_never_drawn(float draw, int expected) => Assert.Equal(expected,
        RandomUtils.GetRandomIndexFromProbabilityArray([0, 0.1f, 0, 0.3f, 0], new Randomizer(new Fixed(draw))));

    [Fact]
    public void An_empty_draw_returns_nothing_and_the_only_possible_choice_always_wins()
    {
        var random = new Randomizer(1);
        Assert.Equal(-1, RandomUtils.GetRandomIndexFromProbabilityArray([], random));
        Assert.Equal(-1, RandomUtils.GetRandomKeyFromPorbabilityMap(null, random));
        Assert.Null(RandomUtils.GetRandomItem<string>([], _ => 1, random));
        Assert.Equal(7, RandomUtils.GetRandomKeyFromPorbabilityMap(new Dictionary<int, float> { [4] = 0, [7] = 2 }, random));
    }

    [Fact]
    public void Amounts_calculate_as_plain_numbers_do() => Operators.Check(typeof(CurrencyAmount));

    private sealed class Fixed(float draw) : Random
    {
        public override double NextDouble() => draw;
    }
}
