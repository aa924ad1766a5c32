namespace Tarrowind.Engine.Drawing;

/// <summary>The name of a picture below <c>content/art</c>, without its extension.</summary>
public readonly record struct SpriteId(string Name)
{
    public static readonly SpriteId None;

    public bool IsNone => Name is null;

    public override string ToString() => Name ?? "none";
}

/// <summary>Four widths, one for each edge.</summary>
public readonly record struct Insets(float Left, float Top, float Right, float Bottom);

/// <summary>A picture, ready to draw. Safe to keep: all but downloads are redrawn sharper when the window grows.</summary>
public sealed class Sprite
{
    internal Sprite(Pixels pixels) => Pixels = pixels;

    /// <summary>In units, without the overhang.</summary>
    public Vector2 Size { get; private set; }

    /// <summary>
    /// The drawing's origin, from its lower left corner, in units: where a figure stands, what a wheel turns about.
    /// </summary>
    public Vector2 Pivot { get; private set; }

    /// <summary>
    /// The edges that keep their width when the picture is stretched; null if it isn't made for that.
    /// In the file: <c>data-borders="left top right bottom"</c>, measured without the overhang.
    /// </summary>
    public Insets? Borders => Pixels.Artwork.Borders;

    /// <summary>
    /// How far shadows and metal corners reach beyond the rectangle that a widget gives to the picture. In the file:
    /// <c>data-overhang="left top right bottom"</c>; the <c>viewBox</c> includes it.
    /// </summary>
    public Insets Overhang => Pixels.Artwork.Overhang;

    internal Pixels Pixels
    {
        get;
        set
        {
            field = value;
            var frame = value.Artwork.Frame;
            Size = new Vector2(frame.Width, frame.Height);
            Pivot = new Vector2(-frame.Left, frame.Bottom);
        }
    }
}
