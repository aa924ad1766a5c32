namespace Tarrowind.Bulwarth.Configuration;

public abstract class BaseConfiguration
{
    public string product { get; private set; } = "";

    /// <summary>Servers are told which one is played.</summary>
    public string version { get; private set; } = "";

    protected void Initialize(ConfigNode main) => (product, version) = (main["product"].Text(), main["version"].Text());
}
