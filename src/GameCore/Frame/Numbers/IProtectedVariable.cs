namespace Tarrowind;

/// <summary>A protected number of any type.</summary>
public interface IProtectedVariable
{
    bool IsNegative { get; }

    /// <summary>Returns the sum and leaves this value unchanged. Throws if the types differ.</summary>
    IProtectedVariable AddValue(IProtectedVariable value);

    IProtectedVariable SpendValue(IProtectedVariable value);

    string ToValueString();

    string ToValueString(string format);
}
