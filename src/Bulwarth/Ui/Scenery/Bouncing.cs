namespace Tarrowind.Bulwarth.UI.Scenery;

/// <summary>Stretches its object upwards for a moment. The feet stay on the ground, where its shadow is.</summary>
/// <param name="delay">Seconds.</param>
/// <param name="stretch">How much taller the object becomes, as a fraction of its height.</param>
internal sealed class Bouncing(float delay, float stretch = 0.2f) : Component
{
    private readonly Vector2 stretched = new(1 - stretch * 0.4f, 1 + stretch);

    private Tween? bounce;

    public void Bounce(int times)
    {
        if (bounce is not { IsOver: false })
            bounce = Object.ScaleTo(Object.Scale * stretched, 0.18f).After(delay).Repeat(times * 2, swings: true);
    }
}
