/*
 * Checks how AmountUtils shortens amounts with suffixes. The suffixes are shared state that
 * outlives a test, so they are restored before and after each one.
 */
namespace Tarrowind.GameCore.Tests.Frame.Text;

public sealed class AmountUtilsTests : IDisposable
{
    /// <summary>Restores the default suffixes, which a game in another test on this thread may have changed.</summary>
    public AmountUtilsTests() => Dispose();

    /// <summary>
    /// The suffix is chosen before rounding: 999.6 becomes "1000", not "1k", and 999,999 becomes
    /// "1000k".
    /// </summary>
    [Theory]
    [InlineData(999, "999")]
    [InlineData(999.6, "1000")]
    [InlineData(2.5, "3")]
    [InlineData(-0.4, "0")]
    [InlineData(-5000, "-5000")]
    [InlineData(1000, "1k")]
    [InlineData(1234, "1.23k")]
    [InlineData(999_999, "1000k")]
    [InlineData(1.23456789e8, "123.46M")]
    [InlineData(1e33, "1GY")]
    [InlineData(1e78, "1000000YYY")]
    public void Is_short_and_says_how_large_it_is(double amount, string expected) =>
        Assert.Equal(expected, AmountUtils.ToPrettyString(amount));

    /// <summary>
    /// Truncation turns 1999.9 into 1999, but 1.999k is still rounded to two decimals, hence "2k".
    /// </summary>
    [Fact]
    public void Cuts_off_the_fraction_of_the_amount_only() =>
        Assert.Equal("2k", AmountUtils.ToPrettyString(1999.9, truncate: true));

    [Fact]
    public void Speaks_the_players_language_unless_it_must_be_the_same_for_everybody()
    {
        AmountUtils.SetupMultipliersFromString("| Tsd.| Mio.");
        // An empty string leaves the earlier suffixes in force.
        AmountUtils.SetupMultipliersFromString("");

        Assert.Equal("1.5 Mio.", AmountUtils.ToPrettyString(1.5e6));
        Assert.Equal("1500 Mio.", AmountUtils.ToPrettyString(1.5e9));
        Assert.Equal("1.5M", AmountUtils.ToPrettyString(1.5e6, useDefaultMultipliers: true));
    }

    public void Dispose() => AmountUtils.SetupMultipliersFromString(AmountUtils.BaseMultipliers);
}
