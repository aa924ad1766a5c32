namespace Tarrowind.Bulwarth.Configuration;

/// <summary>The configuration can't be read. Each fault says where it is in the files.</summary>
public sealed class ConfigurationException(IReadOnlyList<string> faults) : Exception(string.Join('\n', faults))
{
    public IReadOnlyList<string> Faults { get; } = faults;
}
