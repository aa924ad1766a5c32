namespace Tarrowind;

/// <summary>A number of any type that is masked in memory, so that cheat tools cannot search for it.</summary>
public interface IProtectedVariable
{
    bool IsNegative { get; }

    /// <summary>Returns the sum and leaves this value unchanged. Throws if the types differ.</summary>
    IProtectedVariable AddValue(IProtectedVariable value);

    IProtectedVariable SpendValue(IProtectedVariable value);

    string ToValueString();

    string ToValueString(string format);
}
