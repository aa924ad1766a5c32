namespace Tarrowind.Engine.Time;

/// <summary>
/// A change over time. It stops without calling back when it's killed or its owner is destroyed. In a sequence, the sequence's
/// owner counts.
/// </summary>
public abstract class Tween
{
    private Ease ease;
    private float delay;
    private int rounds = 1;
    private bool swings;
    private Action? completed;

    private double elapsed;
    private int round;
    private bool begun;

    internal Tween(Behaviour owner, float seconds)
    {
        Owner = owner;
        Seconds = seconds;
    }

    public Behaviour Owner { get; }

    /// <summary>Completed or killed.</summary>
    public bool IsOver { get; private set; }

    /// <summary>Plays in real time, even while scaled time stands still.</summary>
    internal bool IsReal { get; private set; }

    /// <summary>Played by a sequence.</summary>
    internal bool IsPart { get; set; }

    /// <summary>Duration of the delay and all rounds together.</summary>
    internal float Length => rounds == int.MaxValue ? float.PositiveInfinity : delay + Seconds * rounds;

    /// <summary>Duration of one round.</summary>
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

    /// <summary>Plays in real time, whatever the <see cref="FrameClock.Scale"/>.</summary>
    public Tween InRealTime()
    {
        IsReal = true;
        return this;
    }

    /// <summary>
    /// Plays this many rounds; by default it never ends. If it <paramref name="swings"/>, every second round runs backwards. A
    /// sequence can't swing.
    /// </summary>
    public Tween Repeat(int times = int.MaxValue, bool swings = false)
    {
        rounds = times;
        this.swings = swings;
        return this;
    }

    public Tween OnEnd(Action call)
    {
        completed += call;
        return this;
    }

    public void Kill() => IsOver = true;

    /// <summary>Reads the start value.</summary>
    private protected abstract void Begin();

    private protected abstract void Apply(float part);

    /// <summary>Called before a new round. A sequence resets its steps here.</summary>
    private protected virtual void Rewind() { }

    internal void Advance(float seconds) => Seek(elapsed + seconds);

    internal void Seek(double time)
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

        var part = isLast ? 1 : (float)(played - round);
        Apply(ease.Apply(swings && round % 2 == 1 ? 1 - part : part));
        if (!isLast || IsOver)
            return;

        IsOver = true;
        completed?.Invoke();
    }

    /// <summary>Resets the tween for a new round of its sequence, but keeps its start value.</summary>
    internal void Restart()
    {
        elapsed = 0;
        round = 0;
        IsOver = false;
        Rewind();
    }
}

/// <summary>Changes a value to the given one, starting from what it is when the tween begins.</summary>
internal sealed class ValueTween<T>(Behaviour owner, float seconds, Func<T> get, Action<T> set, T end, Func<T, T, float, T> mix)
    : Tween(owner, seconds) where T : struct
{
    private T start;

    private protected override void Begin() => start = get();

    private protected override void Apply(float part) => set(mix(start, end, part));
}
