namespace Tarrowind.Engine.Time;

/// <summary>The stage's time, which advances once a frame.</summary>
public sealed class FrameClock
{
    /// <summary>Seconds. A longer frame, as after a stall or the machine's sleep, counts as this long.</summary>
    private const float LongestFrame = 0.1f;

    /// <summary>Speed of scaled time. At 0, tweens and delays stand still, except those in real time.</summary>
    public float Scale { get; set; } = 1;

    /// <summary>Seconds since the last frame, scaled.</summary>
    public float Delta { get; private set; }

    /// <summary>Seconds since the last frame, unscaled, but cut short after a stall.</summary>
    public float RealDelta { get; private set; }

    public double Now { get; private set; }

    public double RealNow { get; private set; }

    public long Frame { get; private set; }

    /// <summary>Seconds since the machine started, sleep included. It shows how long the player was away.</summary>
    public double Uptime { get; internal set; }

    /// <summary>Lets a host on a fake clock wait for work outside the game. Null with a window, which never waits.</summary>
    internal Action<Task>? LetFinish { get; set; }

    /// <summary>For endless cycles: how much of the current cycle is over, from 0 to 1.</summary>
    /// <param name="ahead">Offset in cycles, so that similar objects don't move in step.</param>
    public float Phase(float seconds, float ahead = 0) => (float)((Now / seconds + ahead) % 1);

    /// <summary>For endless swaying, floating or breathing: a sine wave from 0 to 1, down to -1 and back.</summary>
    /// <param name="seconds">Duration of a cycle.</param>
    /// <param name="ahead">Offset in cycles.</param>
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
