using System.Collections.Concurrent;
using R3;

namespace Tarrowind.Engine.Time;

/// <summary>Lets code continue on the main loop after an <c>await</c>, at its turn in the frame.</summary>
internal sealed class MainLoop(Action<Exception> report) : SynchronizationContext
{
    private const int MostLastTurns = 16;

    private readonly Action<Exception> report = report;

    private readonly ConcurrentQueue<(SendOrPostCallback Call, object? State)> posted = new();

    /// <summary>The thread's context before the first main loop.</summary>
    private readonly SynchronizationContext? outer = Current is MainLoop earlier ? earlier.outer : Current;

    /// <summary>Reports exceptions from subscribers of streams, which R3 would only print.</summary>
    static MainLoop() => ObservableSystem.RegisterUnhandledExceptionHandler(static error =>
    {
        if (Current is MainLoop running)
            running.report(error);
        else
            Log.Error($"a stream: {error}");
    });

    public override void Post(SendOrPostCallback call, object? state) => posted.Enqueue((call, state));

    public override void Send(SendOrPostCallback call, object? state) =>
        throw new NotSupportedException("Nothing waits for the main loop: post the call instead.");

    public override SynchronizationContext CreateCopy() => this;

    /// <summary>Makes the thread's awaits continue here from now on.</summary>
    public void Take() => SetSynchronizationContext(this);

    /// <summary>Restores the earlier context after the last frame, when awaits would no longer continue here.</summary>
    public void GiveBack() => SetSynchronizationContext(outer);

    /// <summary>
    /// Runs the posted calls, and those that they post in turn, without frames between. Bounded, as some never stop posting.
    /// </summary>
    public void RunOut()
    {
        for (var turn = 0; turn < MostLastTurns && !posted.IsEmpty; turn++)
            Run();
    }

    public void Run()
    {
        // What is posted meanwhile waits for the next run.
        for (var left = posted.Count; left > 0 && posted.TryDequeue(out var next); left--)
        {
            try
            {
                next.Call(next.State);
            }
            catch (Exception error)
            {
                report(error);
            }
        }
    }
}
