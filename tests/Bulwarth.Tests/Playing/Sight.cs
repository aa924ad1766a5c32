namespace Tarrowind.Bulwarth.Tests.Playing;

/// <summary>A picture or some words on the screen, in its units.</summary>
public readonly record struct Sight(SpriteId Picture, Phrase Words, Rect Place)
{
    public Vector2 Middle => Place.Center;

    /// <summary>It is the larger of the two, and lies on the other's middle.</summary>
    public bool Hides(Sight behind) =>
        Place.Contains(behind.Middle) && Place.Width > behind.Place.Width && Place.Height > behind.Place.Height;

    public bool IsNear(Sight other, float reach) => Vector2.Distance(Middle, other.Middle) < reach;
}
