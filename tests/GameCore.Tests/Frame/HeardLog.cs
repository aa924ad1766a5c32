using System.Collections.Concurrent;

namespace Tarrowind.GameCore.Tests.Frame;

/// <summary>
/// Hears what the test's own thread logs, and what a verbose backend client does on any: only one test at a time has such a one.
/// </summary>
internal sealed class HeardLog : IDisposable
{
    private static readonly ConcurrentDictionary<HeardLog, bool> all = [];

    private readonly ConcurrentQueue<string> lines = [];
    private readonly int thread = Environment.CurrentManagedThreadId;

    // Once: tests run side by side, and none may take the writer from another.
    static HeardLog() => Log.Writer += static (_, line) =>
    {
        foreach (var log in all.Keys)
            if (Environment.CurrentManagedThreadId == log.thread || line.StartsWith("Vorn::"))
                log.lines.Enqueue(line);
    };

    public HeardLog() => all.TryAdd(this, true);

    public IReadOnlyCollection<string> Lines => lines;

    public override string ToString() => string.Join('\n', lines);

    public void Dispose() => all.TryRemove(this, out _);
}
