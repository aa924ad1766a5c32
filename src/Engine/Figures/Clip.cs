namespace Tarrowind.Engine.Figures;

/// <summary>A named event and its time in the clip, in seconds.</summary>
internal readonly record struct Cue(float Time, string Name);

/// <summary>A movement of one puppet: gives the transform of each part at any time.</summary>
internal abstract class Clip(Puppet puppet)
{
    public Puppet Puppet { get; } = puppet;

    /// <summary>Seconds.</summary>
    public float Duration { get; protected init; }

    /// <summary>Seconds to blend from the figure's last posture into this clip.</summary>
    public float Blend { get; init; }

    /// <summary>In order of time. A cue at the very end of the clip is never raised.</summary>
    public Cue[] Cues { get; init; } = [];

    /// <summary>Walking speed in units per second; 0 if the figure doesn't walk.</summary>
    public virtual float Pace => 0;

    public abstract PartTransform At(int part, float time);

    /// <summary>The visible parts, the last one in front.</summary>
    public abstract int[] DrawnAt(float time);
}

/// <summary>Moves from pose to pose and ends in the last one.</summary>
internal sealed class Gesture : Clip
{
    private readonly Pose[] poses;

    public Gesture(Puppet puppet, Pose[] poses) : base(puppet)
    {
        this.poses = poses;
        Duration = poses[^1].Until;
    }

    public override PartTransform At(int part, float time)
    {
        var next = Next(time);
        if (next == 0 || time >= poses[next].At)
            return poses[next].Transforms[part];

        var from = poses[next - 1];
        var to = poses[next];
        var way = to.Ease.Apply((time - from.Until) / (to.At - from.Until));
        return PartTransform.Lerp(from.Transforms[part], to.Transforms[part], way);
    }

    public override int[] DrawnAt(float time) => poses[Next(time)].Drawn;

    /// <summary>Index of the pose that the figure holds, or moves to, at this time.</summary>
    private int Next(float time)
    {
        var next = 0;
        while (next < poses.Length - 1 && time >= poses[next].Until)
            next++;
        return next;
    }

    /// <param name="At">The second at which it is reached.</param>
    /// <param name="Until">The second at which it is left.</param>
    /// <param name="Ease">How it is reached.</param>
    /// <param name="Drawn">The parts that are visible in it, and already on the way to it.</param>
    public sealed record Pose(float At, float Until, Ease Ease, PartTransform[] Transforms, int[] Drawn);
}

/// <summary>Repeats a few postures for ever, evenly spaced in time and with smooth movement between them.</summary>
internal sealed class Sway : Clip
{
    private const float BlinkSeconds = 0.12f;

    private readonly PartTransform[][] postures;
    private readonly int[] blinking;

    public Sway(Puppet puppet, float seconds, PartTransform[][] postures) : base(puppet)
    {
        this.postures = postures;
        blinking = puppet.DrawnWith(puppet.IndexOf("blink"));
        Duration = seconds;
    }

    /// <summary>Seconds at which the eyes close for a moment.</summary>
    public float[] Blinks { get; init; } = [];

    public Steps? Steps { get; init; }

    public override float Pace => Steps?.Pace ?? 0;

    public override PartTransform At(int part, float time)
    {
        var round = time / Duration;
        if (Steps != null && part == Puppet.NearFoot)
            return Steps.At(round, Duration);
        if (Steps != null && part == Puppet.FarFoot)
            return Steps.At(round + 0.5f, Duration);

        var at = (round - MathF.Floor(round)) * postures.Length;
        var first = (int)at % postures.Length;
        return Curve(Posture(first - 1), Posture(first), Posture(first + 1), Posture(first + 2), at - (int)at);

        ref PartTransform Posture(int index) => ref postures[(index + postures.Length) % postures.Length][part];
    }

    public override int[] DrawnAt(float time)
    {
        foreach (var blink in Blinks)
            if (time >= blink && time < blink + BlinkSeconds)
                return blinking;
        return Puppet.Drawn;
    }

    /// <summary>A Catmull-Rom spline from b to c; a comes before them and d after.</summary>
    private static PartTransform Curve(in PartTransform a, in PartTransform b, in PartTransform c, in PartTransform d, float part)
    {
        var square = part * part;
        var cube = part * part * part;
        return a * ((-cube + 2 * square - part) / 2) + b * ((3 * cube - 5 * square + 2) / 2)
            + c * ((-3 * cube + 4 * square + part) / 2) + d * ((cube - square) / 2);
    }
}

/// <summary>
/// Moves the feet so that they don't slide: on the ground, a foot goes back exactly as fast as the figure moves forward.
/// </summary>
/// <param name="Pace">Walking speed in units per second.</param>
/// <param name="Ground">The fraction of a round for which each foot is on the ground. Less than half is a run.</param>
/// <param name="Lift">How high a foot is raised on its way forward, in units.</param>
/// <param name="Roll">Degrees by which heel and toe come up.</param>
/// <param name="Along">The direction of "forward" in the picture: seen from the front, a little down instead of right.</param>
internal sealed record Steps(float Pace, float Ground, float Lift, float Roll, Vector2 Along)
{
    /// <param name="round">Fraction of a round since the foot landed.</param>
    /// <param name="seconds">Duration of a round.</param>
    public PartTransform At(float round, float seconds)
    {
        round -= MathF.Floor(round);
        var step = Pace * Ground * seconds;
        if (round < Ground)
            return PartTransform.AsDrawn with { Move = Along * step * (0.5f - round / Ground) };

        var air = (round - Ground) / (1 - Ground);
        var swing = air * air * (3 - 2 * air);
        return PartTransform.AsDrawn with
        {
            Move = Along * step * (swing - 0.5f) + new Vector2(0, Lift * MathF.Sin(air * MathF.PI)),
            Turn = -Roll * MathF.Sin(air * MathF.Tau) * (1 - air / 2),
        };
    }
}
