using System.Runtime.CompilerServices;

namespace Tarrowind.Engine.Sound;

/// <summary>Rounds off high peaks, so that they are not clipped. Softer samples stay as they are.</summary>
public static class Limiter
{
    private const float Straight = 0.7f, Rest = 1 - Straight;

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static float Soften(float sample)
    {
        var size = MathF.Abs(sample);
        return size <= Straight ? sample : MathF.CopySign(Straight + Rest * MathF.Tanh((size - Straight) / Rest), sample);
    }

    public static void Soften(Span<float> samples)
    {
        foreach (ref var sample in samples)
            sample = Soften(sample);
    }
}
