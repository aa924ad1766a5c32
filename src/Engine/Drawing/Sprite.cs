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

/// <summary>Widths of the four edges that keep their size when a picture is stretched.</summary>
public readonly record struct Borders(float Left, float Top, float Right, float Bottom);

/// <summary>A picture, ready to be drawn: a part of an atlas page.</summary>
/// <param name="Page">The atlas page that holds it.</param>
/// <param name="Source">Its pixels on the page.</param>
/// <param name="Step">Pixels per unit.</param>
/// <param name="Size">Units.</param>
/// <param name="Pivot">The drawing's origin, from its lower left corner, in units: where a figure stands, what a wheel turns about.</param>
public sealed record Sprite(SKImage Page, SKRectI Source, float Step, Vector2 Size, Vector2 Pivot)
{
    /// <summary>Set when the picture is made to be stretched.</summary>
    public Borders? Borders { get; init; }

    internal SKLattice Lattice { get; init; }
}
