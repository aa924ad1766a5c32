using System.Runtime.CompilerServices;

namespace Tarrowind.Engine.Sound.Synthesis;

/// <summary>Lets only low, high or middle frequencies pass. It stays stable while its frequency changes.</summary>
internal struct Filter
{
    private float first, second;

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public static void Noise(Span<float> samples, ref uint random)
    {
        for (var i = 0; i < samples.Length; i++)
        {
            random ^= random << 13;
            random ^= random >> 17;
            random ^= random << 5;
            samples[i] = (int)random * (1f / 2147483648);
        }
    }

    public void Low(Span<float> samples, float hertz, float sharpness) => Pass(samples, hertz, sharpness, 1, 0, 0);

    public void High(Span<float> samples, float hertz, float sharpness) => Pass(samples, hertz, sharpness, -1, -1 / sharpness, 1);

    public void Band(Span<float> samples, float hertz, float sharpness) => Pass(samples, hertz, sharpness, 0, 1 / sharpness, 0);

    /// <summary>A state variable filter: a step yields the low and the middle part; the high part is the rest.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private void Pass(Span<float> samples, float hertz, float sharpness, float low, float middle, float all)
    {
        var g = MathF.Tan(MathF.PI * Math.Clamp(hertz, 20, 18000) / Samples.Rate);
        var a = 1 / (1 + g * (g + 1 / sharpness));
        var one = first;
        var two = second;
        for (var i = 0; i < samples.Length; i++)
        {
            var band = a * (one + g * (samples[i] - two));
            var below = two + g * band;
            one = 2 * band - one;
            two = 2 * below - two;
            samples[i] = low * below + middle * band + all * samples[i];
        }

        first = one;
        second = two;
    }
}
