using System.Runtime.CompilerServices;

namespace Tarrowind.Engine.Sound.Synthesis;

internal static class Samples
{
    /// <summary>Samples per second, on each side.</summary>
    public const int Rate = 44100;

    /// <summary>
    /// Everything is computed in blocks of this many samples: notes start with a block, and pitches, filters and levels change
    /// from block to block. A block is too short for the ear to notice.
    /// </summary>
    public const int Block = 64;

    public const float BlockSeconds = (float)Block / Rate;

    /// <param name="samples">Between -1 and 1.</param>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public static short[] Pack(ReadOnlySpan<float> samples)
    {
        var packed = new short[samples.Length];
        for (var i = 0; i < packed.Length; i++)
            packed[i] = (short)MathF.Round(samples[i] * short.MaxValue);
        return packed;
    }

    /// <returns>The part of the buffer that was filled: as many of the first samples as it has room for.</returns>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public static Span<float> Unpack(ReadOnlySpan<short> packed, Span<float> buffer)
    {
        var samples = buffer[..Math.Min(packed.Length, buffer.Length)];
        for (var i = 0; i < samples.Length; i++)
            samples[i] = packed[i] * (1f / short.MaxValue);
        return samples;
    }
}
