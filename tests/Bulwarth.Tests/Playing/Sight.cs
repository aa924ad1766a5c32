using System.Numerics;
using Tarrowind.Engine.Drawing;
using Tarrowind.Engine.Text;

namespace Tarrowind.Bulwarth.Tests.Playing;

/// <summary>A picture or some words on the screen, in its units.</summary>
public readonly record struct Sight(SpriteId Picture, Phrase Words, Vector2 Middle, Vector2 Size)
{
    /// <summary>It is the larger of the two, and lies on the other's middle.</summary>
    public bool Hides(Sight behind)
    {
        var away = Vector2.Abs(behind.Middle - Middle) * 2;
        return away.X < Size.X && away.Y < Size.Y && Size.X > behind.Size.X && Size.Y > behind.Size.Y;
    }

    public bool IsNear(Sight other, float reach) => Vector2.Distance(Middle, other.Middle) < reach;
}
