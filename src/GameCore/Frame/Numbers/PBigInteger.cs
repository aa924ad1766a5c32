using System.Globalization;

namespace Tarrowind;

/// <summary>A big integer that is masked in memory, so that cheat tools cannot search for its value.</summary>
public readonly struct PBigInteger : IProtectedVariable, IEquatable<PBigInteger>
{
    private readonly BigInteger masked, key;

    public PBigInteger(BigInteger value)
    {
        key = Masking.NewKey();
        masked = ~(value ^ key);
    }

    /// <summary>Wraps a pattern that is already masked with this key.</summary>
    public PBigInteger(BigInteger value, BigInteger key)
    {
        masked = value;
        this.key = key;
    }

    public BigInteger Value => key.IsZero ? 0 : ~masked ^ key;

    public bool IsNegative => Value.Sign < 0;

    public static implicit operator PBigInteger(int value) => new(value);

    public static implicit operator PBigInteger(long value) => new(value);

    public static implicit operator PBigInteger(PInt value) => new(value.Value);

    public static explicit operator PBigInteger(float value) => new((long)value);

    public static explicit operator PBigInteger(double value) => new((long)value);

    public static explicit operator PBigInteger(PFloat value) => new((long)value.Value);

    public static explicit operator PBigInteger(PDouble value) => new((long)value.Value);

    public static implicit operator BigInteger(PBigInteger value) => value.Value;

    public static PBigInteger operator +(PBigInteger value) => new(value.Value);

    public static PBigInteger operator -(PBigInteger value) => new(-value.Value);

    public static PBigInteger operator ++(PBigInteger value) => new(value.Value + 1);

    public static PBigInteger operator --(PBigInteger value) => new(value.Value - 1);

    public static PBigInteger operator +(PBigInteger left, PBigInteger right) => new(left.Value + right.Value);

    public static PBigInteger operator -(PBigInteger left, PBigInteger right) => new(left.Value - right.Value);

    public static PBigInteger operator *(PBigInteger left, PBigInteger right) => new(left.Value * right.Value);

    /// <summary>Rounds towards zero. Unlike the other protected numbers it throws on a division by zero.</summary>
    public static PBigInteger operator /(PBigInteger left, PBigInteger right) => new(left.Value / right.Value);

    public static bool operator ==(PBigInteger left, PBigInteger right) => left.Value == right.Value;

    public static bool operator !=(PBigInteger left, PBigInteger right) => left.Value != right.Value;

    public static bool operator <(PBigInteger left, PBigInteger right) => left.Value < right.Value;

    public static bool operator >(PBigInteger left, PBigInteger right) => left.Value > right.Value;

    public static bool operator <=(PBigInteger left, PBigInteger right) => left.Value <= right.Value;

    public static bool operator >=(PBigInteger left, PBigInteger right) => left.Value >= right.Value;

    /// <summary>Reads a stored text. The result is 0 if the text is empty or was tampered with.</summary>
    /// <exception cref="FormatException">One of its three pieces is not a number.</exception>
    public static PBigInteger Parse(string? text) => text?.Split('|') is { Length: 3 } pieces ? Read(pieces) : 0;

    /// <summary>Returns false if the format is wrong. If the text was tampered with, returns true and the value is 0.</summary>
    public static bool TryParse(string? text, out PBigInteger value)
    {
        value = 0;
        if (text?.Split('|') is not { Length: >= 3 } pieces)
            return false;
        try
        {
            value = Read(pieces);
            return true;
        }
        catch (FormatException)
        {
            return false;
        }
    }

    public IProtectedVariable AddValue(IProtectedVariable value) => this + (PBigInteger)value;

    public IProtectedVariable SpendValue(IProtectedVariable value) => this - (PBigInteger)value;

    public string ToValueString() => Value.ToString(CultureInfo.CurrentCulture);

    public string ToValueString(string format) => Value.ToString(format, CultureInfo.CurrentCulture);

    /// <summary>The text to store. Use <see cref="ToValueString()"/> to show the value.</summary>
    public override string ToString() => key.IsZero
        ? new PBigInteger(0).ToString()
        : string.Create(CultureInfo.InvariantCulture, $"{GetHashCode()}|{masked}|{key}");

    public bool Equals(PBigInteger other) => Value == other.Value;

    public override bool Equals(object? other) => other is PBigInteger value && Equals(value);

    /// <summary>Part of the stored text, so it must never change, as .NET's own hash might.</summary>
    public override int GetHashCode()
    {
        var value = Value;
        if (value > int.MinValue && value <= int.MaxValue)
            return (int)value;

        var magnitude = BigInteger.Abs(value);
        var hash = (uint)value.Sign;
        for (var bit = (int)(magnitude.GetBitLength() - 1) & ~31; bit >= 0; bit -= 32)
            hash = BitOperations.RotateLeft(hash, 7) ^ (uint)(magnitude >> bit & uint.MaxValue);
        return (int)hash;
    }

    private static PBigInteger Read(string[] pieces)
    {
        var hash = Number(pieces[0]);
        var masked = Number(pieces[1]);
        var key = Number(pieces[2]);
        var value = new PBigInteger(masked, key);
        return hash == value.GetHashCode() ? new PBigInteger(value.Value) : 0;
    }

    private static BigInteger Number(string piece) => BigInteger.Parse(piece, NumberStyles.Integer, CultureInfo.InvariantCulture);
}
