namespace Tarrowind.Engine.Figures;

/// <summary>A named event and its second in the clip.</summary>
internal readonly record struct Cue(float Time, string Name);

/// <summary>A movement of one puppet: says for each of its parts where it is at any time.</summary>
internal abstract class Clip(Puppet puppet)
{
    public Puppet Puppet { get; } = puppet;

    /// <summary>Seconds.</summary>
    public float Duration { get; protected init; }

    /// <summary>Seconds in which the figure finds from its last posture into this clip.</summary>
    public float Blend { get; init; }

    /// <summary>In the order of their time; all before the clip's end.</summary>
    public Cue[] Cues { get; init; } = [];

    /// <summary>Units that the ground passes by in a second.</summary>
    public virtual float Pace => 0;

    public abstract PartTransform At(int part, float time);

    /// <summary>The parts that are seen, the last one in front.</summary>
    public abstract int[] DrawnAt(float time);
}

/// <summary>Goes from pose to pose and ends in the last.</summary>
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
            return poses[next].Joints[part];

        var (from, to) = (poses[next - 1], poses[next]);
        return PartTransform.Lerp(from.Joints[part], to.Joints[part], to.Ease.Apply((time - from.Until) / (to.At - from.Until)));
    }

    public override int[] DrawnAt(float time) => poses[Next(time)].Drawn;

    /// <summary>The pose that is held or on its way at this time.</summary>
    private int Next(float time)
    {
        var next = 0;
        while (next < poses.Length - 1 && time >= poses[next].Until)
            next++;
        return next;
    }

    /// <param name="At">Reached at this second.</param>
    /// <param name="Until">Left at this second.</param>
    /// <param name="Ease">How it is reached.</param>
    /// <param name="Drawn">The parts that are seen on the way to it and in it.</param>
    public sealed record Pose(float At, float Until, Ease Ease, PartTransform[] Joints, int[] Drawn);
}

/// <summary>Swings for ever through a few postures that lie equally far apart.</summary>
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

    /// <summary>From b to c without a corner at either, as a and d lie on the same way.</summary>
    private static PartTransform Curve(in PartTransform a, in PartTransform b, in PartTransform c, in PartTransform d, float part)
    {
        var (square, cube) = (part * part, part * part * part);
        return a * ((-cube + 2 * square - part) / 2) + b * ((3 * cube - 5 * square + 2) / 2)
            + c * ((-3 * cube + 4 * square + part) / 2) + d * ((cube - square) / 2);
    }
}

/// <summary>
/// Moves the feet so that they never slide: one that is on the ground goes back exactly as fast as the ground does.
/// </summary>
/// <param name="Pace">Units that the figure covers in a second.</param>
/// <param name="Ground">The part of a round that each foot is on the ground. Less than half is a run.</param>
/// <param name="Lift">Units that a foot is raised on its way forward.</param>
/// <param name="Roll">Degrees by which heel and toe come up.</param>
/// <param name="Along">Where "forward" is in the picture: from the front it is a little down, not right.</param>
internal sealed record Steps(float Pace, float Ground, float Lift, float Roll, Vector2 Along)
{
    /// <param name="round">0 where the foot touches down in front.</param>
    /// <param name="seconds">That a round takes.</param>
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
