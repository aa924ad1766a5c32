namespace Tarrowind.Engine.Time;

/// <summary>Tasks that end after some seconds of the frame clock.</summary>
internal sealed class Delays
{
    private readonly List<(double Due, bool Real, TaskCompletionSource Done, CancellationToken Stop)> waiting = [];

    public Task Add(FrameClock clock, float seconds, bool real, CancellationToken stop)
    {
        // Continuations go through the main loop's queue, never inside the call that ends the delay.
        var done = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
        waiting.Add(((real ? clock.RealNow : clock.Now) + seconds, real, done, stop));
        return done.Task;
    }

    public void Update(FrameClock clock)
    {
        for (var i = 0; i < waiting.Count; i++)
        {
            var (due, real, done, stop) = waiting[i];
            if (stop.IsCancellationRequested)
                done.TrySetCanceled(stop);
            else if ((real ? clock.RealNow : clock.Now) >= due)
                done.TrySetResult();
        }

        waiting.RemoveAll(static delay => delay.Done.Task.IsCompleted);
    }
}
