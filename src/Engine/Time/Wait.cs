namespace Tarrowind.Engine.Time;

/// <summary>What awaited code may wait for, beside other tasks: <c>await WaitFor(Wait.Seconds(2))</c>.</summary>
public sealed class Wait
{
    /// <summary>Until the frame's last steps, after drawing.</summary>
    public static readonly Wait EndOfFrame = new(static _ => true);

    internal static readonly Wait NextFrame = new(static _ => true);

    private Wait(Func<FrameClock, bool> isOver) => IsOver = isOver;

    /// <summary>Asked once a frame.</summary>
    internal Func<FrameClock, bool> IsOver { get; }

    /// <summary>Scaled time.</summary>
    public static Wait Seconds(double seconds) => new(clock => (seconds -= clock.Delta) <= 0);

    public static Wait RealSeconds(double seconds) => new(clock => (seconds -= clock.RealDelta) <= 0);

    /// <summary>
    /// For a server, but no longer than so many real seconds. A headless host stops its frames meanwhile, so the task must not
    /// need the main loop.
    /// </summary>
    public static Wait ForAnswer(Task task, double seconds) => ForAnswer([task], seconds);

    /// <summary>For the first of several tries that succeeds. One that fails ends it only when none is left.</summary>
    /// <inheritdoc cref="ForAnswer(Task, double)"/>
    public static Wait ForAnswer(Task[] tries, double seconds)
    {
        var timeout = RealSeconds(seconds);
        return new Wait(clock =>
        {
            foreach (var task in tries)
                clock.LetFinish?.Invoke(task);
            return Array.Exists(tries, static task => task.IsCompletedSuccessfully)
                || Array.TrueForAll(tries, static task => task.IsCompleted)
                || timeout.IsOver(clock);
        });
    }
}
