namespace Tarrowind.Engine.Platform;

/// <summary>The device's vibration motor.</summary>
public interface IVibrator
{
    bool IsThere { get; }

    /// <param name="pattern">Milliseconds of pause and vibration in turn, pause first.</param>
    /// <param name="repeatFrom">Index in the pattern to repeat from; -1 to play it once.</param>
    void Vibrate(ReadOnlySpan<long> pattern, int repeatFrom = -1);

    void Stop();
}

/// <summary>A desktop cannot vibrate.</summary>
public sealed class NoVibrator : IVibrator
{
    public bool IsThere => false;

    public void Vibrate(ReadOnlySpan<long> pattern, int repeatFrom = -1) { }

    public void Stop() { }
}
