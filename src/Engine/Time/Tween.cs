namespace Tarrowind.Engine.Time;

/// <summary>
/// A change that takes some time. It ends silently with its owner; killed, it neither completes nor calls back.
/// </summary>
public abstract class Tween
{
    private Ease ease;
    private float delay;
    private int rounds = 1;
    private bool swings;
    private Action? completed;

    private float elapsed;
    private int round;
    private bool begun;

    internal Tween(Behaviour owner, float seconds) => (Owner, Seconds) = (owner, seconds);

    public Behaviour Owner { get; }

    /// <summary>Completed or killed.</summary>
    public bool IsOver { get; private set; }

    /// <summary>It goes on while time stands still for everything else.</summary>
    internal bool IsReal { get; private set; }

    /// <summary>A sequence plays it.</summary>
    internal bool IsPart { get; set; }

    /// <summary>Delay and all rounds together.</summary>
    internal float Length => rounds == int.MaxValue ? float.PositiveInfinity : delay + Seconds * rounds;

    /// <summary>One round.</summary>
    protected float Seconds { get; private protected set; }

    public Tween With(Ease ease)
    {
        this.ease = ease;
        return this;
    }

    public Tween After(float seconds)
    {
        delay = seconds;
        return this;
    }

    /// <summary>Runs in the time that the player lives, whatever the game's time does.</summary>
    public Tween InRealTime()
    {
        IsReal = true;
        return this;
    }

    /// <summary>Plays this many rounds, for ever if none are given. A swinging tween returns on every second one.</summary>
    public Tween Repeat(int times = int.MaxValue, bool swings = false)
    {
        (rounds, this.swings) = (times, swings);
        return this;
    }

    public Tween OnEnd(Action call)
    {
        completed += call;
        return this;
    }

    public void Kill() => IsOver = true;

    /// <summary>Reads where it starts from.</summary>
    private protected abstract void Begin();

    private protected abstract void Apply(float part);

    /// <summary>A new round of something that keeps more than its start.</summary>
    private protected virtual void Rewind() { }

    internal void Advance(float seconds) => Seek(elapsed + seconds);

    internal void Seek(float time)
    {
        elapsed = time;
        if (IsOver || time < delay)
            return;
        if (!begun)
        {
            begun = true;
            Begin();
        }

        var played = Seconds > 0 ? (time - delay) / Seconds : rounds;
        var isLast = played >= rounds;
        var nextRound = isLast ? rounds - 1 : (int)played;
        if (nextRound != round)
            Rewind();
        round = nextRound;

        var part = isLast ? 1 : played - round;
        Apply(ease.Apply(swings && round % 2 == 1 ? 1 - part : part));
        if (!isLast || IsOver)
            return;

        IsOver = true;
        completed?.Invoke();
    }

    /// <summary>Ready to be played again by the sequence that it is a part of. Its start stays what it was.</summary>
    internal void Restart()
    {
        elapsed = 0;
        round = 0;
        IsOver = false;
        Rewind();
    }
}

/// <summary>Moves one value from what it is when the tween begins to its end.</summary>
internal sealed class ValueTween<T>(Behaviour owner, float seconds, Func<T> get, Action<T> set, T end, Func<T, T, float, T> mix)
    : Tween(owner, seconds) where T : struct
{
    private T start;

    private protected override void Begin() => start = get();

    private protected override void Apply(float part) => set(mix(start, end, part));
}
