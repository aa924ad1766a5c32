/*
 * Wraps a double, kept in a PDouble, so that amounts can be added, compared and rounded like plain
 * numbers. Conversions are implicit in both directions: int, long, float and double become
 * amounts, and an amount becomes a double. Arithmetic unwraps both sides, calculates in double and
 * lets the result convert back, while comparison, equality and hashing are left to PDouble.
 */
using System.Globalization;

namespace Tarrowind.Bulwarth.Model;

/// <summary>An amount of gold or crystals; the field or method that holds it says which.</summary>
public readonly struct CurrencyAmount : IEquatable<CurrencyAmount>
{
    public static readonly CurrencyAmount zero = 0, one = 1, max = double.MaxValue;

    private readonly PDouble value;

    public CurrencyAmount(double value) => this.value = value;

    /// <summary>Reads a plain number. Any other text is 0.</summary>
    public CurrencyAmount(string? value, bool ignoreNullOrEmptyString)
    {
        // Bad text leaves the amount at 0 and logs a warning instead of throwing; null or empty
        // text does so quietly if the caller asks for it. The current culture decides what the
        // separators mean: "1,500" is 1500 in American English, but 1.5 where the comma is the
        // decimal sign.
        if (!double.TryParse(value, NumberStyles.Float | NumberStyles.AllowThousands, CultureInfo.CurrentCulture, out var amount)
            && !(ignoreNullOrEmptyString && string.IsNullOrEmpty(value)))
            Log.Warning($"Currency Amount not parsed: {value}");
        this.value = amount;
    }

    public static implicit operator CurrencyAmount(int value) => new(value);

    /// <summary>
    /// A double holds whole numbers exactly only up to 2^53, so 9007199254740993 turns into
    /// 9007199254740992.
    /// </summary>
    public static implicit operator CurrencyAmount(long value) => new(value);

    public static implicit operator CurrencyAmount(float value) => new(value);

    public static implicit operator CurrencyAmount(double value) => new(value);

    public static implicit operator double(CurrencyAmount amount) => amount.value.Value;

    public static CurrencyAmount operator +(CurrencyAmount amount) => amount;

    public static CurrencyAmount operator -(CurrencyAmount amount) => -amount.value.Value;

    public static CurrencyAmount operator ++(CurrencyAmount amount) => amount + one;

    public static CurrencyAmount operator --(CurrencyAmount amount) => amount - one;

    public static CurrencyAmount operator +(CurrencyAmount left, CurrencyAmount right) => left.value.Value + right.value.Value;

    public static CurrencyAmount operator -(CurrencyAmount left, CurrencyAmount right) => left.value.Value - right.value.Value;

    public static CurrencyAmount operator *(CurrencyAmount left, CurrencyAmount right) => left.value.Value * right.value.Value;

    /// <summary>
    /// Divides as doubles do: 7 / 2 is 3.5, and a divisor of zero yields infinity or NaN rather
    /// than an exception.
    /// </summary>
    public static CurrencyAmount operator /(CurrencyAmount left, CurrencyAmount right) => left.value.Value / right.value.Value;

    public static bool operator ==(CurrencyAmount left, CurrencyAmount right) => left.value == right.value;

    public static bool operator !=(CurrencyAmount left, CurrencyAmount right) => left.value != right.value;

    public static bool operator <(CurrencyAmount left, CurrencyAmount right) => left.value < right.value;

    public static bool operator >(CurrencyAmount left, CurrencyAmount right) => left.value > right.value;

    public static bool operator <=(CurrencyAmount left, CurrencyAmount right) => left.value <= right.value;

    public static bool operator >=(CurrencyAmount left, CurrencyAmount right) => left.value >= right.value;

    public CurrencyAmount Ceil() => Math.Ceiling(value.Value);

    /// <summary>
    /// Rounds towards negative infinity, so 2.9 becomes 2, but -2.1 becomes -3.
    /// </summary>
    public CurrencyAmount Floor() => Math.Floor(value.Value);

    public int Sign() => value > 0 ? 1 : value < 0 ? -1 : 0;

    public bool Equals(CurrencyAmount other) => value == other.value;

    public override bool Equals(object? other) => other is CurrencyAmount amount && Equals(amount);

    public override int GetHashCode() => value.GetHashCode();

    /// <summary>Masked, as numbers are in saves. For text that players see, use <c>AmountUtils</c>.</summary>
    public override string ToString() => value.ToString();
}
