namespace Tarrowind.GameCore.Tests.Frame;

/// <summary>A clock that stands still.</summary>
/// <param name="seconds">Unix time.</param>
public sealed class Date(long seconds) : TimeProvider
{
    public override DateTimeOffset GetUtcNow() => DateTimeOffset.FromUnixTimeSeconds(seconds);
}
