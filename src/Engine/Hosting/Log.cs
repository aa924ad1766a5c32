namespace Tarrowind.Engine.Hosting;

public enum LogLevel
{
    Info,
    Warning,
    Error,
}

/// <summary>One line for each thing worth knowing afterwards. Goes to the console unless another writer is set.</summary>
public static class Log
{
    public static Action<LogLevel, string> Writer { get; set; } = ToConsole;

    public static void Info(string line) => Writer(LogLevel.Info, line);

    public static void Warning(string line) => Writer(LogLevel.Warning, line);

    public static void Error(string line) => Writer(LogLevel.Error, line);

    private static void ToConsole(LogLevel level, string line)
    {
        try
        {
            (level == LogLevel.Info ? Console.Out : Console.Error).WriteLine(line);
        }
        catch (IOException)
        {
            // The terminal was closed, or the log's disk is full. The game must still get to its last save.
        }
    }
}
