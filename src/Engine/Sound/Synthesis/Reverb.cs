using System.Runtime.CompilerServices;

namespace Tarrowind.Engine.Sound.Synthesis;

/// <summary>The echo of a small hall: four delay lines that feed each other until the sound has died away.</summary>
internal sealed class Reverb
{
    private const int Size = 4096;
    private const float Echo = 0.76f, Softness = 0.35f;

    /// <summary>Samples. They have no common divisors, so that no tone rings.</summary>
    private const int DelayA = 1687, DelayB = 2053, DelayC = 2473, DelayD = 2887;

    /// <summary>Samples. Two all-pass filters spread a sharp stroke before it goes into the delay lines.</summary>
    private const int SpreadA = 241, SpreadB = 397;

    private readonly float[] spreadA = new float[Size], spreadB = new float[Size];
    private readonly float[] a = new float[Size], b = new float[Size], c = new float[Size], d = new float[Size];
    private Vector4 soft;
    private int at;

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public void Play(ReadOnlySpan<float> from, Span<float> left, Span<float> right)
    {
        var heard = soft;
        var place = at;
        for (var i = 0; i < from.Length; i++)
        {
            var arriving = new Vector4(
                a[place - DelayA & Size - 1], b[place - DelayB & Size - 1],
                c[place - DelayC & Size - 1], d[place - DelayD & Size - 1]);
            heard += (1 - Softness) * (arriving - heard);
            left[i] += heard.X + heard.Z;
            right[i] += heard.Y + heard.W;

            // Each line gets its own sound back, less half the sum of all four. That mixes them without changing their power.
            var back = Echo * (heard - new Vector4(Vector4.Dot(heard, Vector4.One) / 2));
            var stroke = AllPass(AllPass(from[i], spreadA, place, SpreadA), spreadB, place, SpreadB);
            a[place] = back.X + stroke;
            b[place] = back.Y + stroke;
            c[place] = back.Z - stroke;
            d[place] = back.W - stroke;
            place = place + 1 & Size - 1;
        }

        soft = heard;
        at = place;
    }

    /// <summary>An all-pass filter: repeats what comes in, ever softer, and leaves all pitches equally loud.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static float AllPass(float sample, float[] line, int place, int delay)
    {
        const float Part = 0.6f;

        var before = line[place - delay & Size - 1];
        line[place] = sample + Part * before;
        return before - Part * line[place];
    }
}
