namespace Tarrowind.GameCore;

/// <summary>The framework's log: one line of tag and message each.</summary>
public static class Logger
{
    /// <summary>Told of every exception before it is logged: the crash-reporting service, where there is one.</summary>
    /// <remarks>Of this thread, like the framework itself.</remarks>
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
