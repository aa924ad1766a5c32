namespace Tarrowind.Engine.Time;

/// <summary>Tweens and calls in a row, played as one tween.</summary>
public sealed class Sequence : Tween
{
    private readonly List<Step> steps = [];
    private float lastStart;

    internal Sequence(Behaviour owner) : base(owner, 0) => With(Ease.Linear);

    /// <summary>Starts the tween after everything added before.</summary>
    public Sequence Then(Tween tween) => Add(Seconds, tween);

    public Sequence Then(Action call) => Add(new Step(Seconds, null, call));

    /// <summary>Starts the tween together with the last tween added.</summary>
    public Sequence Meanwhile(Tween tween) => Add(lastStart, tween);

    public Sequence Pause(float seconds)
    {
        Seconds += seconds;
        return this;
    }

    /// <summary>Calls back at this time from the sequence's start.</summary>
    public Sequence At(float seconds, Action call) => Add(new Step(seconds, null, call));

    private protected override void Begin() { }

    private protected override void Apply(float part)
    {
        var time = part * Seconds;
        // Callbacks may kill the sequence that they belong to.
        for (var i = 0; i < steps.Count && !IsOver; i++)
        {
            var step = steps[i];
            if (step.IsDone || step.Start > time)
                continue;
            step.Tween?.Seek(time - step.Start);
            step.IsDone = step.Tween?.IsOver ?? true;
            step.Call?.Invoke();
        }
    }

    private protected override void Rewind()
    {
        foreach (var step in steps)
        {
            step.IsDone = false;
            step.Tween?.Restart();
        }
    }

    private Sequence Add(float start, Tween tween)
    {
        if (float.IsPositiveInfinity(tween.Length))
            throw new ArgumentException("A tween that never ends cannot be part of a sequence.", nameof(tween));
        tween.IsPart = true;
        lastStart = start;
        return Add(new Step(start, tween, null));
    }

    private Sequence Add(Step step)
    {
        steps.Add(step);
        Seconds = MathF.Max(Seconds, step.Start + (step.Tween?.Length ?? 0));
        return this;
    }

    private sealed class Step(float start, Tween? tween, Action? call)
    {
        public readonly float Start = start;
        public readonly Tween? Tween = tween;
        public readonly Action? Call = call;
        public bool IsDone;
    }
}
