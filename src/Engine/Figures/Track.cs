namespace Tarrowind.Engine.Figures;

/// <summary>A clip that a figure plays, or is going to play.</summary>
public sealed class Track
{
    internal Track(string name, bool loops)
    {
        Name = name;
        Loops = loops;
    }

    public string Name { get; }

    /// <summary>Starts over at its end until something else is played.</summary>
    public bool Loops { get; }

    /// <summary>How fast it is played, on top of the figure's own time scale.</summary>
    public float TimeScale { get; set; } = 1;

    /// <summary>Seconds that one round takes at time scale 1; 0 until it starts on a stage.</summary>
    public float Duration => Clip?.Duration ?? 0;

    /// <summary>Speed in units per second at which the feet don't slide, at time scale 1.</summary>
    public float Pace => Clip?.Pace ?? 0;

    /// <summary>Seconds played, all rounds together. Still grows after the end.</summary>
    public float Time { get; private set; }

    /// <summary>The current time in the clip, in seconds.</summary>
    public float ClipTime { get; set; }

    /// <summary>Played to its end at least once.</summary>
    public bool IsComplete { get; private set; }

    internal Clip? Clip { get; set; }

    internal void Rewind()
    {
        Time = 0;
        ClipTime = 0;
        IsComplete = false;
        Clip = null;
    }

    /// <returns>The seconds left over if a round has ended; null if none has.</returns>
    internal float? Advance(float seconds)
    {
        var played = seconds * TimeScale;
        Time += played;
        if (played <= 0 || ClipTime >= Duration)
            return null;

        ClipTime += played;
        if (ClipTime < Duration)
            return null;

        var over = ClipTime - Duration;
        ClipTime = Duration;
        Time -= over;
        IsComplete = true;
        return over / TimeScale;
    }
}
