using System.Collections.Concurrent;
using R3;

namespace Tarrowind.Engine.Time;

/// <summary>
/// Brings every <c>await</c> of game code back to the main loop: continuations wait here until the frame's turn for them.
/// </summary>
internal sealed class MainLoop(Action<Exception> report) : SynchronizationContext
{
    private const int MostLastTurns = 16;

    private readonly Action<Exception> report = report;

    private readonly ConcurrentQueue<(SendOrPostCallback Call, object? State)> posted = new();

    /// <summary>Where the thread's awaits came back to before any main loop.</summary>
    private readonly SynchronizationContext? outer = Current is MainLoop earlier ? earlier.outer : Current;

    /// <summary>R3 would only print what the subscriber of a stream throws.</summary>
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

    /// <summary>From now on the thread's awaits come back here.</summary>
    public void Take() => SetSynchronizationContext(this);

    /// <summary>After the last frame: nothing that is awaited later would ever come back from here.</summary>
    public void GiveBack() => SetSynchronizationContext(outer);

    /// <summary>Follows chains of continuations without frames between them. Bounded, as some post themselves again.</summary>
    public void RunOut()
    {
        for (var turn = 0; turn < MostLastTurns && !posted.IsEmpty; turn++)
            Run();
    }

    public void Run()
    {
        // What is posted meanwhile has its turn in the next frame.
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
