using Tarrowind.Vorn.Networking;

namespace Tarrowind.Vorn;

/// <summary>The client's own log. It says nothing, not even errors, unless the configuration asks for it.</summary>
internal static class Logger
{
    /// <summary>Hidden in logged requests: keys, the device's id, and bonus codes.</summary>
    private static readonly string[] masked =
        [NetworkKeys.kApiKey, NetworkKeys.kSecurityKey, NetworkKeys.kDeviceId, NetworkKeys.kBonusCode];

    // Per thread, as tests run several games at once, each on its own.
    [field: ThreadStatic]
    public static bool Verbose { get; set; }

    public static void LogMessage(string message) => LogMessage(Verbose, message);

    /// <param name="isVerbose">For calls from other threads, which don't share <see cref="Verbose"/>.</param>
    /// <param name="message">The line.</param>
    public static void LogMessage(bool isVerbose, string message)
    {
        if (isVerbose)
            Engine.Hosting.Log.Info($"Vorn:: {message}");
    }

    public static void LogError(long code, string? message) => LogMessage($"Error: code: {(FailCode)code} message: {message}");

    public static void LogRequest(string command, JSONNode parameters)
    {
        if (!Verbose)
            return;
        var shown = parameters.Clone();
        foreach (var name in masked.Where(shown.Has))
            shown[name] = "***";
        var text = shown.ToString().Replace("\\", "").Replace("\"{", "{").Replace("}\"", "}");
        LogMessage($"WEB-Request: command: {command} parameters: {text}");
    }
}
