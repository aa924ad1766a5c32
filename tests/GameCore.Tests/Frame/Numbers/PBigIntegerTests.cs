/*
 * Checks that PBigInteger survives being stored as text, where the pieces are separated by bars
 * and the first is the hash. Parse gives 0 for a text whose pieces disagree and throws only for
 * pieces that are no numbers.
 */
namespace Tarrowind.GameCore.Tests.Frame.Numbers;

public class PBigIntegerTests
{
    // Players' saves contain these hashes, so they must never change.
    [Theory]
    [InlineData("0", 0)]
    [InlineData("2147483647", int.MaxValue)]
    [InlineData("-2147483648", int.MaxValue)]
    [InlineData("2147483648", -2147483520)]
    [InlineData("4294967296", 16512)]
    [InlineData("-4294967296", -129)]
    [InlineData("1000000000000000000000000000000", 1287836392)]
    public void Comes_back_from_its_text_and_keeps_its_hash(string number, int hash)
    {
        // Two of the numbers share the hash int.MaxValue, so equality is checked on the value and
        // not on the hash alone.
        var value = new PBigInteger(BigInteger.Parse(number));

        Assert.Equal(value, PBigInteger.Parse(value.ToString()));
        Assert.Equal(number, value.ToValueString());
        Assert.StartsWith($"{hash}|", value.ToString());
    }

    [Fact]
    public void Reads_texts_stored_by_smaller_number_types_and_rejects_tampered_ones()
    {
        Assert.Equal(42, PBigInteger.Parse("42|-1000044|1000001"));
        Assert.Equal(0, PBigInteger.Parse("41|-1000044|1000001"));
        Assert.Equal(0, PBigInteger.Parse("42|-1000044"));
        // TryParse ignores a fourth piece and still reads 42.
        Assert.True(PBigInteger.TryParse("42|-1000044|1000001|more", out var longer));
        Assert.Equal(42, longer);
        Assert.False(PBigInteger.TryParse("a|b|c", out _));
        Assert.Throws<FormatException>(() => PBigInteger.Parse("a|b|c"));
    }

    [Fact]
    public void What_nobody_assigned_is_0()
    {
        Assert.Equal(0, default(PBigInteger));
        Assert.StartsWith("0|", default(PBigInteger).ToString());
    }

    /// <summary>
    /// The cut goes towards zero: -3.7 becomes -3, not -4.
    /// </summary>
    [Fact]
    public void Fractions_are_cut_off() =>
        Assert.Equal((-3, 5_000_000_000), ((PBigInteger)new PDouble(-3.7), (PBigInteger)new PDouble(5e9 + 0.9)));
}
