namespace Tarrowind.Bulwarth.Configuration;

public abstract class BaseConfiguration
{
    public string product { get; private set; } = "";

    /// <summary>The version of the configuration, which is reported to the servers.</summary>
    public string version { get; private set; } = "";

    protected void Initialize(ConfigNode main)
    {
        product = main["product"].Text();
        version = main["version"].Text();
    }
}
