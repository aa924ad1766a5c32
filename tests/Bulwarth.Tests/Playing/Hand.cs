namespace Tarrowind.Bulwarth.Tests.Playing;

/// <summary>Taps like a human hand: after a short delay, and a little off the target.</summary>
/// <param name="holdsBack">Called just before each tap. If it returns true, the hand doesn't tap.</param>
public sealed class Hand(HeadlessHost host, Random chance, Func<bool>? holdsBack = null)
{
    private const float Seconds = 0.6f, Tremble = 4, Carelessness = 14;

    /// <param name="size">The target's size: the larger it is, the less careful the aim.</param>
    public void Tap(Vector2 place, Vector2 size)
    {
        host.Run(Seconds * (0.75f + chance.NextSingle() / 2));
        if (holdsBack?.Invoke() != true)
            host.Tap(place.X + Miss(size.X), place.Y + Miss(size.Y));
    }

    private float Miss(float extent) => (chance.NextSingle() * 2 - 1) * Math.Clamp(extent / 4, Tremble, Carelessness);
}
