using System.Runtime.CompilerServices;

namespace Tarrowind.Engine.Sound.Synthesis;

/// <summary>A plucked string: a short burst that goes round in a delay line, and is softened by a filter each time.</summary>
internal sealed class PluckedString
{
    private const float LiftedPart = 0.28f;

    /// <summary>Long enough for the lowest string, about 32 Hz.</summary>
    private readonly float[] line = new float[1400];

    private int length, at;
    private float softness, loss, tuning, lastIn, lastOut;

    public void Pluck(float hertz, float decay, float brightness, ref uint random)
    {
        // A round trip leads through the line, the softening filter and the tuning filter, which adds a fraction of a sample.
        softness = 0.5f - 0.45f * brightness;
        var trip = Math.Min(Samples.Rate / hertz, line.Length);
        length = (int)(trip + softness - 0.3f);
        var rest = trip + softness - length;
        tuning = (1 - rest) / (1 + rest);
        loss = Loudness.Left(1 / hertz, decay);
        at = 0;
        lastIn = 0;
        lastOut = 0;

        // The pluck: a finger lifts a part of the string, and scratches a little.
        var jolt = line.AsSpan(0, length);
        Filter.Noise(jolt, ref random);
        for (var i = 0; i < length; i++)
            jolt[i] = 0.2f * jolt[i] + (i < length * LiftedPart ? 1 : 0);
        Soften(jolt, brightness);
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public void Play(Span<float> samples)
    {
        var place = at;
        var before = lastIn;
        var after = lastOut;
        for (var i = 0; i < samples.Length; i++)
        {
            var next = place + 1 == length ? 0 : place + 1;
            var sample = line[place];
            samples[i] = sample;
            var soft = loss * (sample + softness * (line[next] - sample));
            after = tuning * (soft - after) + before;
            before = soft;
            line[place] = after;
            place = next;
        }

        at = place;
        lastIn = before;
        lastOut = after;
    }

    /// <summary>Rounds the edges of the pluck and centres it on zero. All plucks are equally strong.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private static void Soften(Span<float> jolt, float brightness)
    {
        var soft = 0f;
        var sum = 0f;
        // Goes through the samples twice, so that the end fits the beginning.
        for (var i = 0; i < jolt.Length * 2; i++)
        {
            soft += (0.08f + 0.6f * brightness) * (jolt[i % jolt.Length] - soft);
            jolt[i % jolt.Length] = soft;
        }

        foreach (var sample in jolt)
            sum += sample;
        var mean = sum / jolt.Length;
        var power = 0f;
        foreach (ref var sample in jolt)
        {
            sample -= mean;
            power += sample * sample;
        }

        var scale = 0.5f / MathF.Sqrt(power / jolt.Length + 1e-9f);
        foreach (ref var sample in jolt)
            sample *= scale;
    }
}
