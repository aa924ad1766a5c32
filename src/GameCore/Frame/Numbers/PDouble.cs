using System.Globalization;

namespace Tarrowind;

/// <summary>A double that is masked in memory, so that cheat tools cannot search for its value.</summary>
public readonly struct PDouble : IProtectedVariable, IEquatable<PDouble>
{
    private readonly long masked, key;

    public PDouble(double value)
    {
        key = Masking.NewKey();
        masked = ~(BitConverter.DoubleToInt64Bits(value) ^ key);
    }

    /// <summary>Wraps a pattern that is already masked with this key.</summary>
    public PDouble(long offset, long key)
    {
        masked = offset;
        this.key = key;
    }

    public double Value => key == 0 ? 0 : BitConverter.Int64BitsToDouble(Offset);

    /// <summary>The plain value's bits. Unlike <see cref="Value"/> it is -1 for an unassigned value.</summary>
    public long Offset => ~masked ^ key;

    public bool IsNegative => Value < 0;

    public static implicit operator PDouble(int value) => new(value);

    public static implicit operator PDouble(long value) => new(value);

    public static implicit operator PDouble(float value) => new(value);

    public static implicit operator PDouble(double value) => new(value);

    public static implicit operator PDouble(PInt value) => new(value.Value);

    public static implicit operator PDouble(PFloat value) => new(value.Value);

    public static implicit operator PDouble(PLong value) => new(value.Value);

    public static implicit operator double(PDouble value) => value.Value;

    public static explicit operator int(PDouble value) => (int)value.Value;

    public static explicit operator long(PDouble value) => (long)value.Value;

    public static explicit operator float(PDouble value) => (float)value.Value;

    public static PDouble operator +(PDouble value) => value.Value;

    public static PDouble operator -(PDouble value) => -value.Value;

    public static PDouble operator ++(PDouble value) => value.Value + 1;

    public static PDouble operator --(PDouble value) => value.Value - 1;

    public static PDouble operator +(PDouble left, PDouble right) => left.Value + right.Value;

    public static PDouble operator -(PDouble left, PDouble right) => left.Value - right.Value;

    public static PDouble operator *(PDouble left, PDouble right) => left.Value * right.Value;

    public static PDouble operator /(PDouble left, PDouble right) => left.Value / right.Value;

    public static bool operator ==(PDouble left, PDouble right) => left.Value == right.Value;

    public static bool operator !=(PDouble left, PDouble right) => left.Value != right.Value;

    public static bool operator <(PDouble left, PDouble right) => left.Value < right.Value;

    public static bool operator >(PDouble left, PDouble right) => left.Value > right.Value;

    public static bool operator <=(PDouble left, PDouble right) => left.Value <= right.Value;

    public static bool operator >=(PDouble left, PDouble right) => left.Value >= right.Value;

    /// <summary>Reads a stored text. The result is 0 if the text is empty or was tampered with.</summary>
    /// <exception cref="FormatException">One of its three pieces is not a number.</exception>
    public static PDouble Parse(string? text) => From(Masking.Read(text, isWide: true));

    /// <summary>Returns false if the format is wrong. If the text was tampered with, returns true and the value is 0.</summary>
    public static bool TryParse(string? text, out PDouble value)
    {
        var isRead = Masking.TryRead(text, isWide: true, out var pattern);
        value = From(pattern);
        return isRead;
    }

    public IProtectedVariable AddValue(IProtectedVariable value) => this + (PDouble)value;

    public IProtectedVariable SpendValue(IProtectedVariable value) => this - (PDouble)value;

    public string ToValueString() => Value.ToString(CultureInfo.CurrentCulture);

    public string ToValueString(string format) => Value.ToString(format, CultureInfo.CurrentCulture);

    /// <summary>The text to store. Use <see cref="ToValueString()"/> to show the value.</summary>
    public override string ToString() => Masking.Write(Masking.Hash(Offset), masked, key);

    public bool Equals(PDouble other) => Value == other.Value;

    public override bool Equals(object? other) => other is PDouble value && Equals(value);

    public override int GetHashCode() => Value == 0 ? 0 : Masking.Hash(Offset);

    private static PDouble From(long? pattern) => new(BitConverter.Int64BitsToDouble(pattern ?? 0));
}
