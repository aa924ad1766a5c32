namespace Tarrowind.Bulwarth.Tests.Configuration;

/// <summary>The configuration that comes with the game, or one that a test has changed.</summary>
internal static class TestConfiguration
{
    /// <param name="change">Edits the main file, the waves and the offers before they are loaded.</param>
    public static GameConfiguration Load(Action<JSONNode, JSONNode, JSONNode>? change = null)
    {
        string[] names = [GameConfiguration.MainFile, GameConfiguration.WavesFile, GameConfiguration.OffersFile];
        var files = names.Select(name => JSONNode.Parse(ConfigurationFiles.BuiltIn(name))).ToArray();
        change?.Invoke(files[0], files[1], files[2]);

        var configuration = new GameConfiguration();
        configuration.Init(files[0].ToString(), files[1].ToString(), files[2].ToString());
        return configuration;
    }
}
