/*
 * Holds a rectangle's lower left corner and size, and derives its edges, centre and resized
 * copies.
 */
namespace Tarrowind.Engine.Drawing;

/// <summary>A rectangle with y up: X and Y are its lower left corner.</summary>
public readonly record struct Rect(float X, float Y, float Width, float Height)
{
    public float Right => X + Width;
    public float Top => Y + Height;
    public Vector2 Size => new(Width, Height);
    public Vector2 Center => new(X + Width / 2, Y + Height / 2);

    public static Rect Of(Vector2 size) => new(0, 0, size.X, size.Y);

    /// <summary>
    /// The right and top edges are excluded, so a point where two rectangles adjoin lies in only
    /// one.
    /// </summary>
    public bool Contains(Vector2 point) => point.X >= X && point.X < Right && point.Y >= Y && point.Y < Top;

    public Rect Grow(float by) => new(X - by, Y - by, Width + by * 2, Height + by * 2);

    public Rect Scale(float by) => new(X * by, Y * by, Width * by, Height * by);
}
