using System.Runtime.CompilerServices;

namespace Tarrowind.Engine.Sound.Synthesis;

/// <summary>A small hall: four walls throw the sound to each other until it has died away.</summary>
internal sealed class Room
{
    private const int Size = 4096;
    private const float Echo = 0.76f, Softness = 0.35f;

    /// <summary>Ways between the walls in samples; without common divisors, so that no tone rings.</summary>
    private const int WayA = 1687, WayB = 2053, WayC = 2473, WayD = 2887;

    /// <summary>Corners near the player, which break a stroke into many small ones before the walls get it.</summary>
    private const int CornerA = 241, CornerB = 397;

    private readonly float[] cornerA = new float[Size], cornerB = new float[Size];
    private readonly float[] a = new float[Size], b = new float[Size], c = new float[Size], d = new float[Size];
    private Vector4 soft;
    private int at;

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public void Play(ReadOnlySpan<float> from, Span<float> left, Span<float> right)
    {
        var (heard, place) = (soft, at);
        for (var i = 0; i < from.Length; i++)
        {
            var arriving = new Vector4(
                a[place - WayA & Size - 1], b[place - WayB & Size - 1], c[place - WayC & Size - 1], d[place - WayD & Size - 1]);
            heard += (1 - Softness) * (arriving - heard);
            left[i] += heard.X + heard.Z;
            right[i] += heard.Y + heard.W;

            // Each wall throws back its own sound less half of all: so nothing is lost but what the echo takes.
            var back = Echo * (heard - new Vector4(Vector4.Dot(heard, Vector4.One) / 2));
            var stroke = Scatter(Scatter(from[i], cornerA, place, CornerA), cornerB, place, CornerB);
            a[place] = back.X + stroke;
            b[place] = back.Y + stroke;
            c[place] = back.Z - stroke;
            d[place] = back.W - stroke;
            place = place + 1 & Size - 1;
        }

        (soft, at) = (heard, place);
    }

    /// <summary>Repeats what comes in, ever softer, without favouring any pitch.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static float Scatter(float sample, float[] corner, int place, int way)
    {
        const float Part = 0.6f;

        var before = corner[place - way & Size - 1];
        corner[place] = sample + Part * before;
        return before - Part * corner[place];
    }
}
