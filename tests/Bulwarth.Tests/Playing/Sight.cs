namespace Tarrowind.Bulwarth.Tests.Playing;

/// <summary>A picture or a text on the screen, in the screen's units.</summary>
public readonly record struct Sight(SpriteId Picture, Phrase Words, Rect Place)
{
    public Vector2 Middle => Place.Center;

    /// <summary>Whether this is larger than <paramref name="behind"/>, and covers its middle.</summary>
    public bool Hides(Sight behind) =>
        Place.Contains(behind.Middle) && Place.Width > behind.Place.Width && Place.Height > behind.Place.Height;

    public bool IsNear(Sight other, float reach) => Vector2.Distance(Middle, other.Middle) < reach;
}
