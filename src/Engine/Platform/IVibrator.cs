namespace Tarrowind.Engine.Platform;

/// <summary>Shakes the thing in the player's hand.</summary>
public interface IVibrator
{
    bool IsThere { get; }

    /// <param name="pattern">Milliseconds of rest and motion in turn, rest first.</param>
    /// <param name="repeatFrom">Where in the pattern to begin again; -1 to play it once.</param>
    void Vibrate(ReadOnlySpan<long> pattern, int repeatFrom = -1);

    void Stop();
}

/// <summary>Nobody holds a desktop in the hand.</summary>
public sealed class NoVibrator : IVibrator
{
    public bool IsThere => false;

    public void Vibrate(ReadOnlySpan<long> pattern, int repeatFrom = -1) { }

    public void Stop() { }
}
