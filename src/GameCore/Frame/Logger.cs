namespace Tarrowind.GameCore;

/// <summary>The framework's log. Each line has a tag and a message.</summary>
public static class Logger
{
    /// <summary>Receives each exception that is logged here; null without a crash-reporting service.</summary>
    /// <remarks>Each thread has its own, as with the framework itself.</remarks>
    [field: ThreadStatic]
    public static Action<Exception>? CrashReporter { get; set; }

    public static void Log(string? logTag, string? message) => Engine.Hosting.Log.Info(Line(logTag, message));

    public static void Warning(string? logTag, string? message) => Engine.Hosting.Log.Warning(Line(logTag, message));

    public static void Error(string? logTag, string? message) => Engine.Hosting.Log.Error(Line(logTag, message));

    public static void Exception(string exceptionMessage) => Exception(new Exception(exceptionMessage));

    public static void Exception(Exception exception)
    {
        CrashReporter?.Invoke(exception);
        Error("Exception", exception.Message);
    }

    private static string Line(string? logTag, string? message) => $"{logTag}: {message}";
}
