using System.Numerics;
using Tarrowind.Engine.Objects;
using Tarrowind.Engine.Time;

namespace Tarrowind.Bulwarth.Opening;

/// <summary>Stretches for joy, with its feet on the ground: where its shadow is.</summary>
internal sealed class Bouncing(float delay) : Component
{
    private static readonly Vector2 stretched = new(0.92f, 1.2f);

    private Tween? bounce;

    public void Bounce(int times)
    {
        if (bounce is not { IsOver: false })
            bounce = Object.ScaleTo(stretched, 0.18f).After(delay).Repeat(times * 2, swings: true);
    }
}
