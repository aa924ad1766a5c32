namespace Tarrowind.Engine.Time;

/// <summary>All that the game's awaited code waits for, in the order in which it began.</summary>
internal sealed class Waits(FrameClock clock)
{
    private readonly List<Pending> pending = [];

    public Task Add(Behaviour owner, Wait wait)
    {
        var added = new Pending(owner, wait);
        // Code that has just ended its owner and waits again goes no further.
        if (owner.IsRunning)
            pending.Add(added);
        return added.Task;
    }

    /// <summary>What this owner waits for never ends.</summary>
    public void Drop(Behaviour owner)
    {
        foreach (var one in pending)
            one.IsOver |= one.Owner == owner;
    }

    /// <summary>Lets everybody go on whose wait is over.</summary>
    /// <param name="endOfFrame">Which of the frame's two turns this is.</param>
    public void Update(bool endOfFrame)
    {
        // What begins during this walk has its turn in the next frame.
        var count = pending.Count;
        for (var i = 0; i < count; i++)
        {
            var one = pending[i];
            if (one.IsOver || one.Wait == Wait.EndOfFrame != endOfFrame || !one.Wait.IsOver(clock))
                continue;
            one.IsOver = true;
            // The code behind the await runs inside this call, and may add and drop others.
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
