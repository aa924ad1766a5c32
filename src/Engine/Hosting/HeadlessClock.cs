namespace Tarrowind.Engine.Hosting;

/// <summary>
/// The date of a game without a window. It moves with the frames, and not while a server is at work on a request: a scripted
/// game plays the same on a fast machine and a slow one. A server in the same process can read it from any thread.
/// </summary>
public sealed class HeadlessClock : TimeProvider
{
    private readonly HashSet<Task> inFlight = [];
    private long now = System.GetUtcNow().UtcTicks;

    /// <summary>How many requests a test's server is keeping unanswered on purpose. The frames go on without those.</summary>
    public Func<int> HeldRequests { get; set; } = static () => 0;

    public override DateTimeOffset GetUtcNow() => new(Interlocked.Read(ref now), TimeSpan.Zero);

    /// <summary>Between two hosts that share this clock, this is time in which the computer was off.</summary>
    public void Advance(TimeSpan span) => Interlocked.Add(ref now, span.Ticks);

    /// <summary>Blocks until the work is done, or until all that is still in flight is held.</summary>
    internal void LetFinish(Task work)
    {
        inFlight.Add(work);
        while (!work.IsCompleted && !AreAllHeld())
            ((IAsyncResult)work).AsyncWaitHandle.WaitOne(1);
        inFlight.RemoveWhere(static task => task.IsCompleted);
    }

    private bool AreAllHeld() => inFlight.Count(static task => !task.IsCompleted) <= HeldRequests();
}
