namespace Tarrowind.Bulwarth.Tests.Playing;

/// <summary>Taps where its owner has looked: some time later, and not quite there.</summary>
/// <param name="holdsBack">Asked at the last moment.</param>
public sealed class Hand(HeadlessHost host, Random chance, Func<bool>? holdsBack = null)
{
    private const float Seconds = 0.6f, Tremble = 4;

    public void Tap(Vector2 place)
    {
        host.Run(Seconds * (0.75f + chance.NextSingle() / 2));
        if (holdsBack?.Invoke() != true)
            host.Tap(place.X + Miss(), place.Y + Miss());
    }

    private float Miss() => (chance.NextSingle() * 2 - 1) * Tremble;
}
