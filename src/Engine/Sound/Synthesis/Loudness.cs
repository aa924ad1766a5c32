namespace Tarrowind.Engine.Sound.Synthesis;

/// <summary>How loud a recording is to an ear, which hardly hears the lowest notes and takes a moment to be impressed.</summary>
internal static class Loudness
{
    private const float Common = 0.1f, HighestPeak = 0.8f;
    private const int Moment = (int)(0.2f * Samples.Rate) * 2;

    /// <summary>The strength of the loudest moment.</summary>
    public static float Of(ReadOnlySpan<float> samples)
    {
        var (loudest, sum, low) = (0.0, 0.0, 0f);
        var powers = new float[samples.Length];
        for (var i = 0; i < samples.Length; i++)
        {
            // What a slow filter follows are the lows. The sides are close enough to share it.
            low += 0.02f * (samples[i] - low);
            powers[i] = (samples[i] - low) * (samples[i] - low);
            sum += powers[i] - (i >= Moment ? powers[i - Moment] : 0);
            loudest = Math.Max(loudest, sum);
        }

        return (float)Math.Sqrt(loudest / Moment);
    }

    /// <summary>Makes the recording as loud as all others, times the given volume, as far as its peaks allow.</summary>
    public static void Even(Span<float> samples, float volume)
    {
        var peak = 1e-6f;
        foreach (var sample in samples)
            peak = MathF.Max(peak, MathF.Abs(sample));
        var scale = MathF.Min(volume * Common / MathF.Max(Of(samples), 1e-6f), HighestPeak / peak);
        foreach (ref var sample in samples)
            sample *= scale;
    }
}
