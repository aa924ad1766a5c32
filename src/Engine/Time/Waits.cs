namespace Tarrowind.Engine.Time;

/// <summary>Everything that behaviours are waiting for, oldest first.</summary>
internal sealed class Waits(FrameClock clock)
{
    private readonly List<Pending> pending = [];

    public Task Add(Behaviour owner, Wait wait)
    {
        var added = new Pending(owner, wait);
        // Code whose owner has just been disabled or destroyed stops at its next wait.
        if (owner.IsRunning)
            pending.Add(added);
        return added.Task;
    }

    /// <summary>Drops this owner's waits: the code behind them never runs.</summary>
    public void Drop(Behaviour owner)
    {
        foreach (var one in pending)
            one.IsOver |= one.Owner == owner;
    }

    /// <summary>Continues the code whose wait is over.</summary>
    /// <param name="endOfFrame">True for the frame's second turn, after drawing.</param>
    public void Update(bool endOfFrame)
    {
        // Waits added during this loop have to wait for the next turn.
        var count = pending.Count;
        for (var i = 0; i < count; i++)
        {
            var one = pending[i];
            if (one.IsOver || one.Wait == Wait.EndOfFrame != endOfFrame || !one.Wait.IsOver(clock))
                continue;
            one.IsOver = true;
            // The code behind the await runs inside this call, and may add and drop other waits.
            one.SetResult();
        }

        pending.RemoveAll(static one => one.IsOver);
    }

    private sealed class Pending(Behaviour owner, Wait wait) : TaskCompletionSource
    {
        public readonly Behaviour Owner = owner;
        public readonly Wait Wait = wait;
        public bool IsOver;
    }
}
