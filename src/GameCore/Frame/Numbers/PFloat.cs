using System.Globalization;

namespace Tarrowind;

/// <summary>A float that is masked in memory, so that cheat tools cannot search for its value.</summary>
public readonly struct PFloat : IProtectedVariable, IEquatable<PFloat>
{
    private readonly int masked, key;

    public PFloat(float value)
    {
        key = Masking.NewKey();
        masked = ~(BitConverter.SingleToInt32Bits(value) ^ key);
    }

    /// <summary>Wraps a pattern that is already masked with this key.</summary>
    public PFloat(int offset, int key)
    {
        masked = offset;
        this.key = key;
    }

    public float Value => key == 0 ? 0 : BitConverter.Int32BitsToSingle(Offset);

    /// <summary>The plain value's bits. Unlike <see cref="Value"/> it is -1 for an unassigned value.</summary>
    public int Offset => ~masked ^ key;

    public bool IsNegative => Value < 0;

    public static implicit operator PFloat(int value) => new(value);

    public static implicit operator PFloat(long value) => new(value);

    public static implicit operator PFloat(float value) => new(value);

    public static implicit operator PFloat(PInt value) => new(value.Value);

    public static implicit operator PFloat(PLong value) => new(value.Value);

    public static explicit operator PFloat(double value) => new((float)value);

    public static explicit operator PFloat(PDouble value) => new((float)value.Value);

    public static implicit operator float(PFloat value) => value.Value;

    public static implicit operator double(PFloat value) => value.Value;

    public static explicit operator int(PFloat value) => (int)value.Value;

    public static explicit operator long(PFloat value) => (long)value.Value;

    public static PFloat operator +(PFloat value) => value.Value;

    public static PFloat operator -(PFloat value) => -value.Value;

    public static PFloat operator ++(PFloat value) => value.Value + 1;

    public static PFloat operator --(PFloat value) => value.Value - 1;

    public static PFloat operator +(PFloat left, PFloat right) => left.Value + right.Value;

    public static PFloat operator -(PFloat left, PFloat right) => left.Value - right.Value;

    public static PFloat operator *(PFloat left, PFloat right) => left.Value * right.Value;

    public static PFloat operator /(PFloat left, PFloat right) => left.Value / right.Value;

    public static bool operator ==(PFloat left, PFloat right) => left.Value == right.Value;

    public static bool operator !=(PFloat left, PFloat right) => left.Value != right.Value;

    public static bool operator <(PFloat left, PFloat right) => left.Value < right.Value;

    public static bool operator >(PFloat left, PFloat right) => left.Value > right.Value;

    public static bool operator <=(PFloat left, PFloat right) => left.Value <= right.Value;

    public static bool operator >=(PFloat left, PFloat right) => left.Value >= right.Value;

    /// <summary>Reads a stored text. The result is 0 if the text is empty or was tampered with.</summary>
    /// <exception cref="FormatException">One of its three pieces is not a number.</exception>
    public static PFloat Parse(string? text) => From(Masking.Read(text, isWide: false));

    /// <summary>Returns false if the format is wrong. If the text was tampered with, returns true and the value is 0.</summary>
    public static bool TryParse(string? text, out PFloat value)
    {
        var isRead = Masking.TryRead(text, isWide: false, out var pattern);
        value = From(pattern);
        return isRead;
    }

    public IProtectedVariable AddValue(IProtectedVariable value) => this + (PFloat)value;

    public IProtectedVariable SpendValue(IProtectedVariable value) => this - (PFloat)value;

    public string ToValueString() => Value.ToString(CultureInfo.CurrentCulture);

    public string ToValueString(string format) => Value.ToString(format, CultureInfo.CurrentCulture);

    /// <summary>The text to store. Use <see cref="ToValueString()"/> to show the value.</summary>
    public override string ToString() => Masking.Write(Offset, masked, key);

    public bool Equals(PFloat other) => Value == other.Value;

    public override bool Equals(object? other) => other is PFloat value && Equals(value);

    public override int GetHashCode() => Value == 0 ? 0 : Offset;

    private static PFloat From(long? pattern) => new(BitConverter.Int32BitsToSingle((int)(pattern ?? 0)));
}
