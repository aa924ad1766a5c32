namespace Tarrowind.Engine.Sound.Synthesis;

/// <summary>A small hall: four walls throw the sound to each other until it has died away.</summary>
internal sealed class Room
{
    private const int Size = 4096;
    private const float Echo = 0.76f, Softness = 0.35f;

    /// <summary>Ways between the walls in samples; without common divisors, so that no tone rings.</summary>
    private const int WayA = 1687, WayB = 2053, WayC = 2473, WayD = 2887;

    private readonly float[] a = new float[Size], b = new float[Size], c = new float[Size], d = new float[Size];
    private float softA, softB, softC, softD;
    private int at;

    public void Play(ReadOnlySpan<float> from, Span<float> left, Span<float> right)
    {
        for (var i = 0; i < from.Length; i++)
        {
            softA += (1 - Softness) * (a[at - WayA & Size - 1] - softA);
            softB += (1 - Softness) * (b[at - WayB & Size - 1] - softB);
            softC += (1 - Softness) * (c[at - WayC & Size - 1] - softC);
            softD += (1 - Softness) * (d[at - WayD & Size - 1] - softD);
            var shared = (softA + softB + softC + softD) / 2;
            a[at] = from[i] + Echo * (softA - shared);
            b[at] = from[i] + Echo * (softB - shared);
            c[at] = -from[i] + Echo * (softC - shared);
            d[at] = -from[i] + Echo * (softD - shared);
            left[i] += softA + softC;
            right[i] += softB + softD;
            at = at + 1 & Size - 1;
        }
    }
}
