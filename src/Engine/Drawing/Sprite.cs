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

/// <summary>A picture, ready to be drawn. It may be kept: when the window grows, it becomes finer by itself.</summary>
public sealed class Sprite
{
    private readonly (float From, float To)? waist;
    private Pixels pixels = null!;

    internal Sprite(Artwork artwork, Pixels pixels)
    {
        var frame = artwork.Frame;
        (Size, Pivot) = (new Vector2(frame.Width, frame.Height), new Vector2(-frame.Left, frame.Bottom));
        (Borders, Overhang, waist) = (artwork.Borders, artwork.Overhang, artwork.Waist);
        Pixels = pixels;
    }

    /// <summary>Units, without its overhang.</summary>
    public Vector2 Size { get; }

    /// <summary>The drawing's origin, from its lower left corner, in units: where a figure stands, what a wheel turns about.</summary>
    public Vector2 Pivot { get; }

    /// <summary>
    /// The edges that keep their width when the picture is stretched; none when it is not made for that.
    /// In the file: <c>data-borders="left top right bottom"</c>, counted from the rectangle without its overhang.
    /// </summary>
    public Borders? Borders { get; }

    /// <summary>
    /// How far shadows and metal corners reach beyond the rectangle that a widget gives to the picture. In the file:
    /// <c>data-overhang="left top right bottom"</c>; the <c>viewBox</c> has all of the drawing.
    /// </summary>
    public Borders Overhang { get; }

    internal Pixels Pixels
    {
        get => pixels;
        set
        {
            pixels = value;
            if (Borders is { } edges)
                Lattice = LatticeOf(edges);
        }
    }

    internal SKLattice Lattice { get; private set; }

    private SKLattice LatticeOf(Borders edges)
    {
        var (step, place) = (pixels.Step, pixels.Place);
        var corner = pixels.Source.Location - place.Location;
        var bounds = new SKRectI(
            corner.X - Whole(Overhang.Left), corner.Y - Whole(Overhang.Top),
            corner.X + Whole(Size.X + Overhang.Right), corner.Y + Whole(Size.Y + Overhang.Bottom));
        var rows = Divide(bounds.Top, bounds.Bottom, Whole(Overhang.Top + edges.Top), Whole(edges.Bottom + Overhang.Bottom));
        if (waist is { } band)
            rows = [rows[0], bounds.Top + Whole(Overhang.Top + band.From), bounds.Top + Whole(Overhang.Top + band.To), rows[^1]];
        return new SKLattice
        {
            Bounds = bounds,
            XDivs = Divide(bounds.Left, bounds.Right, Whole(Overhang.Left + edges.Left), Whole(edges.Right + Overhang.Right)),
            YDivs = rows,
        };

        int Whole(float units) => (int)MathF.Round(units * step);

        // Skia wants no line on the far edge, and none at all where everything stretches alike.
        static int[] Divide(int from, int to, int near, int far) => (near, far) switch
        {
            (0, 0) => [],
            (_, 0) => [from + near],
            _ => [from + near, to - far],
        };
    }
}
