using System.Numerics;
using Tarrowind.Engine.Hosting;

namespace Tarrowind.Bulwarth.Tests.Playing;

/// <summary>Taps and pulls where its owner has looked: some time later, and not quite there.</summary>
public sealed class Hand(HeadlessHost host, Random chance)
{
    private const float Seconds = 0.6f, Tremble = 4;

    public void Do(Gesture gesture)
    {
        host.Run(Seconds * (0.75f + chance.NextSingle() / 2));
        var place = gesture.Place + new Vector2(Miss(), Miss());
        if (gesture.Pull > 0)
            host.Drag(place, place + new Vector2(0, gesture.Pull));
        else
            host.Tap(place.X, place.Y);
    }

    private float Miss() => (chance.NextSingle() * 2 - 1) * Tremble;
}
