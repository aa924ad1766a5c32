/*
 * Appends each call to one list in call order: a pattern of 0 and 50 as "0 50", without its repeat
 * index, and a stop as "stop".
 */
using Tarrowind.Engine.Platform;

namespace Tarrowind.Tests;

/// <summary>Records what the player would feel.</summary>
internal sealed class Vibrator : IVibrator
{
    public List<string> Felt { get; } = [];

    public bool IsThere => true;

    public void Vibrate(ReadOnlySpan<long> pattern, int repeatFrom = -1) => Felt.Add(string.Join(' ', pattern.ToArray()));

    public void Stop() => Felt.Add("stop");
}
