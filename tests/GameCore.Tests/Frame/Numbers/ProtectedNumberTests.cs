/*
 * Checks the protected number types as stored texts, as plain numbers and as currencies. A text
 * has three pieces: a check piece, the masked pattern and its key. Parse returns 0 if the pieces
 * disagree or their count is wrong, and TryParse follows slightly different rules. The local Check
 * functions run the same assertions for each type.
 */
namespace Tarrowind.GameCore.Tests.Frame.Numbers;

public sealed class ProtectedNumberTests
{
    [Fact]
    public void Every_value_comes_back_from_its_text_with_a_key_of_its_own()
    {
        foreach (var value in new[] { 0, 1, -1, 17, int.MaxValue, int.MinValue })
        {
            Check<PInt>(value, PInt.Parse);
            // The factor spreads the values over most of the range of a long without overflow:
            // int.MaxValue times it is about 8.59e18, below the limit of 9.22e18.
            Check<PLong>(value * 4_000_000_001L, PLong.Parse);
            Check<PFloat>(value / 3f, PFloat.Parse);
            Check<PDouble>(value / 3.0, PDouble.Parse);
        }

        Check<PDouble>(double.NegativeInfinity, PDouble.Parse);
        Check<PFloat>(-0f, PFloat.Parse);

        static void Check<T>(T value, Func<string, T> parse) where T : notnull
        {
            var read = parse(value.ToString()!);
            Assert.Equal(value, read);
            Assert.Equal(value.GetHashCode(), read.GetHashCode());
            // The same value must give another text after reading, which shows that the copy does
            // not go on with the stored key.
            Assert.NotEqual(value.ToString(), read.ToString());
        }
    }

    // Players' saves contain texts like these.
    [Theory]
    [InlineData("42|-1000044|1000001", 42)]
    [InlineData(" 42 | -1000044 | 1000001 ", 42)]
    [InlineData("41|-1000044|1000001", 0)]
    [InlineData("42|-1000044|0", 0)]
    [InlineData("42|-1000044", 0)]
    [InlineData("42|-1000044|1000001|9", 0)]
    [InlineData("", 0)]
    [InlineData(null, 0)]
    public void Reads_stored_texts_and_gives_0_for_what_was_tampered_with(string? text, int expected) =>
        Assert.Equal(expected, PInt.Parse(text).Value);

    /// <summary>
    /// The constructors take the pattern first and the key second, the order of the last two pieces
    /// of the text, and must agree with Parse.
    /// </summary>
    [Fact]
    public void A_masked_pattern_with_its_key_is_the_value_of_its_text()
    {
        const int Masked = -1000044, Key = 1000001;
        var text = $"42|{Masked}|{Key}";

        Assert.Equal((PInt.Parse(text), PLong.Parse(text)), (new PInt(Masked, Key), new PLong(Masked, Key)));
        Assert.Equal((PFloat.Parse(text), PDouble.Parse(text)), (new PFloat(Masked, Key), new PDouble(Masked, Key)));
    }

    [Fact]
    public void Only_a_piece_that_is_no_number_is_an_error()
    {
        // 3000000000 is larger than int.MaxValue, so it is no valid key, and the error is a
        // FormatException and not an OverflowException.
        Assert.Throws<FormatException>(() => PInt.Parse("1|2|3000000000"));
        Assert.Throws<FormatException>(() => PDouble.Parse("a|b|c"));
        Assert.False(PInt.TryParse("a|b|c", out _));
        // Two pieces make TryParse return false, where Parse returns 0.
        Assert.False(PInt.TryParse("1|2", out _));
        // True means only that the pieces could be read. A text with a wrong check piece also
        // gives true, with the value 0.
        Assert.True(PInt.TryParse("41|-1000044|1000001", out var tampered));
        Assert.True(PInt.TryParse("42|-1000044|1000001|more", out var longer));
        Assert.True(PFloat.TryParse($"{new PFloat(1.5f)}|more", out var fraction));
        Assert.Equal((0, 42, 1.5f), (tampered.Value, longer.Value, fraction.Value));
    }

    [Fact]
    public void What_nobody_assigned_is_0_and_says_so_in_its_own_way()
    {
        // A default struct has run no constructor, so all its fields are zero and must still read
        // as 0.
        Assert.Equal((0, 0L), (default(PInt).Value, default(PLong).Value));
        Assert.Equal((0f, 0.0), (default(PFloat).Value, default(PDouble).Value));
        Assert.StartsWith("0|", default(PInt).ToString());
        Assert.Equal(("-1|0|0", "0|0|0"), (default(PFloat).ToString(), default(PDouble).ToString()));
    }

    [Fact]
    public void Calculates_like_the_plain_numbers_and_survives_what_would_end_the_game()
    {
        PInt seven = 7;
        Assert.Equal(-3, (seven / -2).Value);
        // Plain integers would throw in this line and the next. Here division by zero gives 0, and
        // int.MinValue / -1, whose true result does not fit, stays int.MinValue.
        Assert.Equal(0, (seven / 0).Value);
        Assert.Equal(int.MinValue, ((PInt)int.MinValue / -1).Value);
        Assert.Equal(int.MinValue, ((PInt)int.MaxValue + 1).Value);
        Assert.Equal((2, -2), (((PInt)new PDouble(2.9)).Value, ((PInt)new PDouble(-2.9)).Value));

        PDouble price = seven;
        price += 0.5;
        Assert.True(price > seven);
        Assert.True(price != 7);
        Assert.False(new PDouble(-0.0).IsNegative);
        Assert.True(new PDouble(double.NaN) != double.NaN);
        Assert.Equal(new PLong(9), new PLong(7).AddValue(new PLong(2)));
        // AddValue accepts only its own kind. A PInt is not converted to PLong here, although the
        // operators above do mix kinds.
        Assert.Throws<InvalidCastException>(() => new PLong(7).AddValue(new PInt(2)));
    }

    /// <summary>Each type spells out its operators in near-identical lines, where a slip is hard to see.</summary>
    [Theory]
    [InlineData(typeof(PInt))]
    [InlineData(typeof(PLong))]
    [InlineData(typeof(PFloat))]
    [InlineData(typeof(PDouble))]
    [InlineData(typeof(PBigInteger))]
    public void Every_operator_and_conversion_agrees_with_the_plain_numbers(Type type) => Operators.Check(type);

    [Fact]
    public void Each_kind_can_be_a_currency()
    {
        Check<PInt>(1200, 1500);
        Check<PLong>(1200, 1500);
        Check<PFloat>(1200, 1500);
        Check<PDouble>(1200, 1500);
        Check<PBigInteger>(1200, 1500);

        static void Check<T>(T owned, T price) where T : IProtectedVariable
        {
            var rich = owned.AddValue(price);
            var poor = owned.SpendValue(price);
            // 1200 + 1500 is 2700, and 1200 - 1500 is -300: SpendValue does not stop at zero.
            Assert.Equal((false, true), (rich.IsNegative, poor.IsNegative));
            Assert.Equal(("2700", "02700"), (rich.ToValueString(), rich.ToValueString("00000")));
            Assert.True(rich.SpendValue(price).Equals(owned));
            Assert.False(rich.Equals(owned));
        }
    }
}
