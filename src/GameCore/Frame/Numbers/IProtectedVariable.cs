namespace Tarrowind;

/// <summary>A protected number of any type.</summary>
public interface IProtectedVariable
{
    bool IsNegative { get; }

    /// <summary>The sum, of the same type; the value itself stays. Another type than its own is an error.</summary>
    IProtectedVariable AddValue(IProtectedVariable value);

    IProtectedVariable SpendValue(IProtectedVariable value);

    string ToValueString();

    string ToValueString(string format);
}
