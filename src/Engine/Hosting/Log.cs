namespace Tarrowind.Engine.Hosting;

public enum LogLevel
{
    Info,
    Warning,
    Error,
}

/// <summary>One line for each thing worth knowing afterwards. Goes to the console unless somebody listens.</summary>
public static class Log
{
    /// <summary>Where lines go.</summary>
    public static Action<LogLevel, string> Writer { get; set; } = static (level, line) =>
        (level == LogLevel.Info ? Console.Out : Console.Error).WriteLine(line);

    public static void Info(string line) => Writer(LogLevel.Info, line);

    public static void Warning(string line) => Writer(LogLevel.Warning, line);

    public static void Error(string line) => Writer(LogLevel.Error, line);
}
