namespace Tarrowind.Bulwarth.Common;

/// <summary>Writes the game's messages to the engine's log, each with a tag.</summary>
public static class Logger
{
    public const string DefaultTag = "Bulwarth";

    public static void Log(string message) => Log(DefaultTag, message);

    public static void Log(string tag, string message) => Engine.Hosting.Log.Info($"{tag}: {message}");
}
