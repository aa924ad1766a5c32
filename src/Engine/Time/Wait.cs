namespace Tarrowind.Engine.Time;

/// <summary>What a routine waits for between two steps. Yielding null waits for the next frame.</summary>
public abstract class Wait
{
    /// <summary>Until the frame's last steps, after drawing.</summary>
    public static readonly Wait EndOfFrame = new EndOfFrameWait();

    /// <summary>Asked once a frame.</summary>
    protected internal abstract bool IsOver(FrameClock clock);

    /// <summary>Scaled time, counted from the frame in which the routine came here.</summary>
    public static Wait Seconds(float seconds) => new SecondsWait(seconds, false);

    public static Wait RealSeconds(float seconds) => new SecondsWait(seconds, true);

    public static Wait Until(Func<bool> condition) => new ConditionWait(condition);

    /// <summary>
    /// For a server, but no longer than so many real seconds. A headless host stops its frames meanwhile, so the task must not
    /// need the main loop.
    /// </summary>
    public static Wait ForAnswer(Task task, float seconds) => ForAnswer([task], seconds);

    /// <summary>For the first of several tries that succeeds. One that fails ends it only when none is left.</summary>
    /// <inheritdoc cref="ForAnswer(Task, float)"/>
    public static Wait ForAnswer(Task[] tries, float seconds) => new AnswerWait(tries, RealSeconds(seconds));

    private sealed class AnswerWait(Task[] tries, Wait timeout) : Wait
    {
        protected internal override bool IsOver(FrameClock clock)
        {
            foreach (var task in tries)
                clock.LetFinish?.Invoke(task);
            return Array.Exists(tries, static task => task.IsCompletedSuccessfully)
                || Array.TrueForAll(tries, static task => task.IsCompleted)
                || timeout.IsOver(clock);
        }
    }

    private sealed class EndOfFrameWait : Wait
    {
        protected internal override bool IsOver(FrameClock clock) => true;
    }

    private sealed class SecondsWait(float left, bool real) : Wait
    {
        private float left = left;

        protected internal override bool IsOver(FrameClock clock) => (left -= real ? clock.RealDelta : clock.Delta) <= 0;
    }

    private sealed class ConditionWait(Func<bool> condition) : Wait
    {
        protected internal override bool IsOver(FrameClock clock) => condition();
    }
}
