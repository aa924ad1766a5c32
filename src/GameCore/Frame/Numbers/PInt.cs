using System.Globalization;

namespace Tarrowind;

/// <summary>An int that is masked in memory, so that cheat tools cannot search for its value.</summary>
public readonly struct PInt : IProtectedVariable, IEquatable<PInt>
{
    private readonly int masked, key;

    public PInt(int value)
    {
        key = Masking.NewKey();
        masked = ~(value ^ key);
    }

    /// <summary>Wraps a pattern that is already masked with this key.</summary>
    public PInt(int value, int key)
    {
        masked = value;
        this.key = key;
    }

    public int Value => key == 0 ? 0 : ~masked ^ key;

    public bool IsNegative => Value < 0;

    public static implicit operator PInt(int value) => new(value);

    public static explicit operator PInt(long value) => new((int)value);

    public static explicit operator PInt(float value) => new((int)value);

    public static explicit operator PInt(double value) => new((int)value);

    public static explicit operator PInt(PLong value) => new((int)value.Value);

    public static explicit operator PInt(PFloat value) => new((int)value.Value);

    public static explicit operator PInt(PDouble value) => new((int)value.Value);

    public static implicit operator int(PInt value) => value.Value;

    public static implicit operator long(PInt value) => value.Value;

    public static implicit operator float(PInt value) => value.Value;

    public static implicit operator double(PInt value) => value.Value;

    public static PInt operator +(PInt value) => value.Value;

    public static PInt operator -(PInt value) => -value.Value;

    public static PInt operator ++(PInt value) => value.Value + 1;

    public static PInt operator --(PInt value) => value.Value - 1;

    public static PInt operator +(PInt left, PInt right) => left.Value + right.Value;

    public static PInt operator -(PInt left, PInt right) => left.Value - right.Value;

    public static PInt operator *(PInt left, PInt right) => left.Value * right.Value;

    /// <summary>Rounds towards zero. A division by zero gives 0 and does not throw.</summary>
    public static PInt operator /(PInt left, PInt right) => right.Value switch
    {
        0 => 0,
        -1 => -left,
        var divisor => left.Value / divisor,
    };

    public static bool operator ==(PInt left, PInt right) => left.Value == right.Value;

    public static bool operator !=(PInt left, PInt right) => left.Value != right.Value;

    public static bool operator <(PInt left, PInt right) => left.Value < right.Value;

    public static bool operator >(PInt left, PInt right) => left.Value > right.Value;

    public static bool operator <=(PInt left, PInt right) => left.Value <= right.Value;

    public static bool operator >=(PInt left, PInt right) => left.Value >= right.Value;

    /// <summary>Reads a stored text. The result is 0 if the text is empty or was tampered with.</summary>
    /// <exception cref="FormatException">One of its three pieces is not a number.</exception>
    public static PInt Parse(string? text) => From(Masking.Read(text, isWide: false));

    /// <summary>Returns false if the format is wrong. If the text was tampered with, returns true and the value is 0.</summary>
    public static bool TryParse(string? text, out PInt value)
    {
        var isRead = Masking.TryRead(text, isWide: false, out var pattern);
        value = From(pattern);
        return isRead;
    }

    public IProtectedVariable AddValue(IProtectedVariable value) => this + (PInt)value;

    public IProtectedVariable SpendValue(IProtectedVariable value) => this - (PInt)value;

    public string ToValueString() => Value.ToString(CultureInfo.CurrentCulture);

    public string ToValueString(string format) => Value.ToString(format, CultureInfo.CurrentCulture);

    /// <summary>The text to store. Use <see cref="ToValueString()"/> to show the value.</summary>
    public override string ToString() => key == 0 ? new PInt(0).ToString() : Masking.Write(Value, masked, key);

    public bool Equals(PInt other) => Value == other.Value;

    public override bool Equals(object? other) => other is PInt value && Equals(value);

    public override int GetHashCode() => Value;

    private static PInt From(long? pattern) => new((int)(pattern ?? 0));
}
