namespace Tarrowind.Engine.Figures;

/// <summary>A clip that a figure plays, or is going to play.</summary>
public sealed class Track
{
    internal Track(string name, bool loops) => (Name, Loops) = (name, loops);

    public string Name { get; }

    /// <summary>Starts over at its end until something else is played.</summary>
    public bool Loops { get; }

    /// <summary>How fast it is played, on top of the figure's own time scale.</summary>
    public float TimeScale { get; set; } = 1;

    /// <summary>Seconds that one round takes at time scale 1. Known as soon as the figure is on a stage.</summary>
    public float Duration => Clip?.Duration ?? 0;

    /// <summary>Units that the figure should walk in a second at time scale 1, so that its feet don't slide.</summary>
    public float Pace => Clip?.Pace ?? 0;

    /// <summary>Seconds played, all rounds together. Grows on after the end.</summary>
    public float Time { get; private set; }

    /// <summary>The second of the clip that is shown.</summary>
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

    /// <returns>The seconds that are left when a round ends within the given ones.</returns>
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
