namespace Tarrowind.Bulwarth.Configuration;

/// <summary>The configuration cannot be read. Every fault names its file, record and field.</summary>
public sealed class ConfigurationException(IReadOnlyList<string> faults) : Exception(string.Join('\n', faults))
{
    public IReadOnlyList<string> Faults { get; } = faults;
}
