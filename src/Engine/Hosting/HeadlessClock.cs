namespace Tarrowind.Engine.Hosting;

/// <summary>
/// The date and time of a game without a window. It advances with the frames and stands still while a server works on a request,
/// so that a scripted game plays the same on fast and slow machines. A server in the same process can read it from any thread.
/// </summary>
public sealed class HeadlessClock : TimeProvider
{
    private readonly HashSet<Task> inFlight = [];
    private long now = System.GetUtcNow().UtcTicks;

    /// <summary>Number of requests that a test's server leaves unanswered on purpose. Frames do not wait for them.</summary>
    public Func<int> HeldRequests { get; set; } = static () => 0;

    public override DateTimeOffset GetUtcNow() => new(Interlocked.Read(ref now), TimeSpan.Zero);

    /// <summary>Lets time pass. A call between two hosts that share the clock simulates a switched-off computer.</summary>
    public void Advance(TimeSpan span) => Interlocked.Add(ref now, span.Ticks);

    /// <summary>Blocks until the work is done, or only held requests are left.</summary>
    internal void LetFinish(Task work)
    {
        inFlight.Add(work);
        while (!work.IsCompleted && !AreAllHeld())
            ((IAsyncResult)work).AsyncWaitHandle.WaitOne(1);
        inFlight.RemoveWhere(static task => task.IsCompleted);
    }

    private bool AreAllHeld() => inFlight.Count(static task => !task.IsCompleted) <= HeldRequests();
}
