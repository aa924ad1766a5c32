namespace Tarrowind.Bulwarth.Configuration;

public static class ConfigurationFiles
{
    /// <summary>The text of a configuration file that came with the game.</summary>
    public static string BuiltIn(string name) => File.ReadAllText(Path.Combine(Library.Folder, "config", name));

    /// <summary>The configuration that came with the game.</summary>
    public static GameConfiguration LoadBuiltIn()
    {
        var configuration = new GameConfiguration();
        configuration.Init(BuiltIn);
        return configuration;
    }

    /// <summary>
    /// Loads the newest files. If one of them can't be read, all three that came with the game are used instead, because they
    /// refer to each other's records.
    /// </summary>
    public static void Load(this GameConfiguration configuration, Func<string, string> newestText)
    {
        try
        {
            configuration.Init(newestText);
        }
        catch (ConfigurationException unreadable)
        {
            Logger.Log($"The downloaded configuration is not used.\n{unreadable.Message}");
            configuration.Init(BuiltIn);
        }
    }

    private static void Init(this GameConfiguration configuration, Func<string, string> text) =>
        configuration.Init(
            text(GameConfiguration.MainFile), text(GameConfiguration.WavesFile), text(GameConfiguration.OffersFile));
}
