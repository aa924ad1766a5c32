namespace Tarrowind.Bulwarth.Common;

/// <summary>The game's log, beside that of the framework.</summary>
public static class Logger
{
    public const string DefaultTag = "Bulwarth";

    public static void Log(string message) => Log(DefaultTag, message);

    public static void Log(string tag, string message) => Engine.Hosting.Log.Info($"{tag}: {message}");
}
