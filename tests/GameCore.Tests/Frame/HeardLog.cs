using System.Collections.Concurrent;

namespace Tarrowind.GameCore.Tests.Frame;

/// <summary>
/// Records what the test's own thread logs, and what a verbose backend client logs on any thread. Only one test at a time has
/// such a client.
/// </summary>
internal sealed class HeardLog : IDisposable
{
    private static readonly ConcurrentDictionary<HeardLog, bool> all = [];

    private readonly ConcurrentQueue<string> lines = [];
    private readonly int thread = Environment.CurrentManagedThreadId;

    // One writer serves all instances: if tests added their own in parallel, some could get lost.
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
