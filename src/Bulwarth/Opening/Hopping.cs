/*
 * Lifts its object and sets it down again with a swinging tween, one series of hops at a time.
 */
using System.Numerics;
using Tarrowind.Engine.Objects;
using Tarrowind.Engine.Time;

namespace Tarrowind.Bulwarth.Opening;

/// <summary>Jumps for joy with whatever stands on the meadow.</summary>
internal sealed class Hopping(float delay) : Component
{
    private const float Height = 9, Seconds = 0.21f;

    private Tween? hop;

    public void Hop(int times)
    {
        // A series begun in mid-air would take that height for the ground.
        if (hop is { IsOver: false })
            return;
        var ground = Object.Position.Y;
        // Up and down are separate runs, so 4 hops need 8.
        hop = Object.Change(() => Object.Position, place => Object.Position = place, new Vector2(Object.Position.X, ground + Height), Seconds)
            .After(delay).Repeat(times * 2, swings: true);
    }
}
