using System.Runtime.CompilerServices;

namespace Tarrowind.Engine.Sound.Synthesis;

/// <summary>Measures how loud recordings sound to the ear, which hardly hears the lowest notes, and evens them out.</summary>
internal static class Loudness
{
    private const float Common = 0.1f, HighestPeak = 0.6f;

    /// <summary>A quarter of the time over which the ear judges loudness, in samples of both sides.</summary>
    private const int Quarter = (int)(0.05f * Samples.Rate) * 2;

    /// <summary>The fraction of a sound that is left after some seconds of a fade: a thousandth at the fade's end.</summary>
    public static float Left(float seconds, float fadeSeconds) => MathF.Exp(-6.9f * seconds / fadeSeconds);

    /// <summary>The loudness of the loudest fifth of a second.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public static float Of(ReadOnlySpan<float> samples)
    {
        var loudest = 0f;
        var first = 0f;
        var second = 0f;
        var third = 0f;
        var low = 0f;
        for (; samples.Length > 0; samples = samples[Math.Min(Quarter, samples.Length)..])
        {
            var power = 0f;
            foreach (var sample in samples[..Math.Min(Quarter, samples.Length)])
            {
                // A slow filter follows the low notes, which are taken out. Left and right are similar enough to share it.
                low += 0.02f * (sample - low);
                power += (sample - low) * (sample - low);
            }

            loudest = MathF.Max(loudest, first + second + third + power);
            first = second;
            second = third;
            third = power;
        }

        return MathF.Sqrt(loudest / (4 * Quarter));
    }

    /// <summary>Cuts off the recording's inaudible end, with a short fade.</summary>
    public static Span<float> WithoutTail(Span<float> samples)
    {
        const int Fade = Samples.Rate / 50 * 2;
        const float Inaudible = 0.004f;

        var limit = Inaudible * Peak(samples);
        var heard = samples[..Math.Min(samples.LastIndexOfAnyExceptInRange(-limit, limit) + 1 + Fade & ~1, samples.Length)];
        for (var i = 1; i <= Math.Min(Fade, heard.Length); i++)
            heard[^i] *= (float)i / Fade;
        return heard;
    }

    /// <summary>Scales the recording to the common loudness times the volume, as far as its peaks allow.</summary>
    public static void Even(Span<float> samples, float volume)
    {
        var scale = MathF.Min(volume * Common / MathF.Max(Of(samples), 1e-6f), HighestPeak / MathF.Max(Peak(samples), 1e-6f));
        foreach (ref var sample in samples)
            sample *= scale;
    }

    private static float Peak(ReadOnlySpan<float> samples)
    {
        var peak = 0f;
        foreach (var sample in samples)
            peak = MathF.Max(peak, MathF.Abs(sample));
        return peak;
    }
}
