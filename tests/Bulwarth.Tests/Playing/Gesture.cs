using System.Numerics;

namespace Tarrowind.Bulwarth.Tests.Playing;

/// <summary>What the hand is to do: a tap, or a pull upwards of so many units.</summary>
public readonly record struct Gesture(Vector2 Place, float Pull = 0);
