namespace Tarrowind.Engine.Time;

/// <summary>What a <see cref="Behaviour"/> can wait for: <c>await WaitFor(Wait.Seconds(2))</c>.</summary>
public sealed class Wait
{
    /// <summary>Until the frame's last steps, after drawing.</summary>
    public static readonly Wait EndOfFrame = new(static _ => true);

    internal static readonly Wait NextFrame = new(static _ => true);

    private Wait(Func<FrameClock, bool> isOver) => IsOver = isOver;

    /// <summary>Call it only once a frame: it may count the time down.</summary>
    internal Func<FrameClock, bool> IsOver { get; }

    /// <summary>In scaled time.</summary>
    public static Wait Seconds(double seconds) => new(clock => (seconds -= clock.Delta) <= 0);

    public static Wait RealSeconds(double seconds) => new(clock => (seconds -= clock.RealDelta) <= 0);

    /// <summary>
    /// Until the task is over, or this many real seconds have passed. A headless host may play no frames meanwhile, so the task
    /// must not need the main loop.
    /// </summary>
    public static Wait ForAnswer(Task task, double seconds) => ForAnswer([task], seconds);

    /// <summary>
    /// Like <see cref="ForAnswer(Task, double)"/>, but until one of several tries has succeeded or all have failed.
    /// </summary>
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
