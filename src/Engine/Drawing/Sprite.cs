using System.Numerics;
using SkiaSharp;

namespace Tarrowind.Engine.Drawing;

/// <summary>The name of a picture below <c>content/art</c>, without its extension.</summary>
public readonly record struct SpriteId(string Name)
{
    public static readonly SpriteId None;

    public bool IsNone => Name is null;

    public override string ToString() => Name ?? "none";
}

/// <summary>Four widths in units, one for each edge.</summary>
public readonly record struct Borders(float Left, float Top, float Right, float Bottom);

/// <summary>A picture, ready to be drawn: a part of an atlas page.</summary>
/// <param name="Page">The atlas page that holds it.</param>
/// <param name="Source">Its pixels on the page.</param>
/// <param name="Step">Pixels per unit.</param>
/// <param name="Size">Units, without its overhang.</param>
/// <param name="Pivot">The drawing's origin, from its lower left corner, in units: where a figure stands, what a wheel turns about.</param>
public sealed record Sprite(SKImage Page, SKRectI Source, float Step, Vector2 Size, Vector2 Pivot)
{
    /// <summary>
    /// The edges that keep their width when the picture is stretched; none when it is not made for that.
    /// In the file: <c>data-borders="left top right bottom"</c>, counted from the rectangle without its overhang.
    /// </summary>
    public Borders? Borders { get; init; }

    /// <summary>
    /// How far shadows and metal corners reach beyond the rectangle that a widget gives to the picture. In the file:
    /// <c>data-overhang="left top right bottom"</c>; the <c>viewBox</c> has all of the drawing.
    /// </summary>
    public Borders Overhang { get; init; }

    internal SKLattice Lattice { get; init; }

    /// <summary>Where the whole drawing goes when its rectangle lies here.</summary>
    internal Rect Cover(in Rect area)
    {
        var scale = Borders is null ? area.Size / Size : Vector2.One;
        var (left, bottom) = (Overhang.Left * scale.X, Overhang.Bottom * scale.Y);
        return new Rect(area.X - left, area.Y - bottom,
            area.Width + left + Overhang.Right * scale.X, area.Height + bottom + Overhang.Top * scale.Y);
    }
}
