using System.Globalization;

namespace Tarrowind;

/// <summary>A long that is masked in memory, so that cheat tools cannot search for its value.</summary>
public readonly struct PLong : IProtectedVariable, IEquatable<PLong>
{
    private readonly long masked, key;

    public PLong(long value)
    {
        key = Masking.NewKey();
        masked = ~(value ^ key);
    }

    /// <summary>Wraps a pattern that is already masked with this key.</summary>
    public PLong(long value, long key)
    {
        masked = value;
        this.key = key;
    }

    public long Value => key == 0 ? 0 : ~masked ^ key;

    public bool IsNegative => Value < 0;

    public static implicit operator PLong(int value) => new(value);

    public static implicit operator PLong(long value) => new(value);

    public static implicit operator PLong(PInt value) => new(value.Value);

    public static explicit operator PLong(float value) => new((long)value);

    public static explicit operator PLong(double value) => new((long)value);

    public static explicit operator PLong(PFloat value) => new((long)value.Value);

    public static explicit operator PLong(PDouble value) => new((long)value.Value);

    public static implicit operator long(PLong value) => value.Value;

    public static implicit operator float(PLong value) => value.Value;

    public static implicit operator double(PLong value) => value.Value;

    public static explicit operator int(PLong value) => (int)value.Value;

    public static PLong operator +(PLong value) => value.Value;

    public static PLong operator -(PLong value) => -value.Value;

    public static PLong operator ++(PLong value) => value.Value + 1;

    public static PLong operator --(PLong value) => value.Value - 1;

    public static PLong operator +(PLong left, PLong right) => left.Value + right.Value;

    public static PLong operator -(PLong left, PLong right) => left.Value - right.Value;

    public static PLong operator *(PLong left, PLong right) => left.Value * right.Value;

    /// <summary>Rounds towards zero. A division by zero gives 0 and does not throw.</summary>
    public static PLong operator /(PLong left, PLong right) => right.Value switch
    {
        0 => 0,
        -1 => -left,
        var divisor => left.Value / divisor,
    };

    public static bool operator ==(PLong left, PLong right) => left.Value == right.Value;

    public static bool operator !=(PLong left, PLong right) => left.Value != right.Value;

    public static bool operator <(PLong left, PLong right) => left.Value < right.Value;

    public static bool operator >(PLong left, PLong right) => left.Value > right.Value;

    public static bool operator <=(PLong left, PLong right) => left.Value <= right.Value;

    public static bool operator >=(PLong left, PLong right) => left.Value >= right.Value;

    /// <summary>Reads a stored text. The result is 0 if the text is empty or was tampered with.</summary>
    /// <exception cref="FormatException">One of its three pieces is not a number.</exception>
    public static PLong Parse(string? text) => From(Masking.Read(text, isWide: true));

    /// <summary>Returns false if the format is wrong. If the text was tampered with, returns true and the value is 0.</summary>
    public static bool TryParse(string? text, out PLong value)
    {
        var isRead = Masking.TryRead(text, isWide: true, out var pattern);
        value = From(pattern);
        return isRead;
    }

    public IProtectedVariable AddValue(IProtectedVariable value) => this + (PLong)value;

    public IProtectedVariable SpendValue(IProtectedVariable value) => this - (PLong)value;

    public string ToValueString() => Value.ToString(CultureInfo.CurrentCulture);

    public string ToValueString(string format) => Value.ToString(format, CultureInfo.CurrentCulture);

    /// <summary>The text to store. Use <see cref="ToValueString()"/> to show the value.</summary>
    public override string ToString() => key == 0 ? new PLong(0).ToString() : Masking.Write(Masking.Hash(Value), masked, key);

    public bool Equals(PLong other) => Value == other.Value;

    public override bool Equals(object? other) => other is PLong value && Equals(value);

    public override int GetHashCode() => Masking.Hash(Value);

    private static PLong From(long? pattern) => new(pattern ?? 0);
}
