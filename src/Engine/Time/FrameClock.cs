namespace Tarrowind.Engine.Time;

/// <summary>The time of the frame that is being played.</summary>
public sealed class FrameClock
{
    /// <summary>After a stall, for instance while the machine slept, the game goes on as if this much had passed.</summary>
    private const float LongestFrame = 0.1f;

    /// <summary>How fast scaled time runs; 0 stops tweens and short follow-ups.</summary>
    public float Scale { get; set; } = 1;

    /// <summary>Seconds since the last frame, scaled.</summary>
    public float Delta { get; private set; }

    /// <summary>Seconds since the last frame as the player lives them.</summary>
    public float RealDelta { get; private set; }

    public double Now { get; private set; }

    public double RealNow { get; private set; }

    public long Frame { get; private set; }

    /// <summary>Seconds since the machine was started, its sleep included: tells how long the player was away.</summary>
    public double Uptime { get; internal set; }

    /// <summary>How a host on a fake clock lets work outside of the game catch up. A window has none: it never waits.</summary>
    internal Action<Task>? LetFinish { get; set; }

    /// <summary>For what goes round for ever: the part of the present round that is over, from 0 to 1.</summary>
    /// <param name="ahead">Rounds that it is ahead of others, so that they do not move in step.</param>
    public float Phase(float seconds, float ahead = 0) => (float)((Now / seconds + ahead) % 1);

    /// <summary>For what sways, floats or breathes for ever: from 0 to 1, over 0 to -1, and back.</summary>
    /// <param name="seconds">For all of that.</param>
    /// <param name="ahead">In rounds.</param>
    public float Swing(float seconds, float ahead = 0) => MathF.Sin(Phase(seconds, ahead) * MathF.Tau);

    internal void Advance(float seconds)
    {
        RealDelta = Math.Clamp(seconds, 0, LongestFrame);
        Delta = RealDelta * Scale;
        Now += Delta;
        RealNow += RealDelta;
        Frame++;
    }
}
