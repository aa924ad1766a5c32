namespace Tarrowind.Engine.Drawing;

/// <summary>An artwork drawn at a certain resolution, and where it is on its page.</summary>
internal sealed class Pixels
{
    /// <summary>Clear pixels on all sides, which keep a picture's edges smooth when it is turned.</summary>
    public const int Margin = 1;

    public Pixels(Page page, Artwork artwork, int step, SKRectI place, SKPointI corner)
    {
        Page = page;
        Artwork = artwork;
        Step = step * artwork.Detail;
        Place = place;
        Source = SKRectI.Create(corner, place.Size);
        if (artwork.Borders is { } edges)
            Lattice = LatticeOf(edges, artwork.Overhang, artwork.Waist);
    }

    public Page Page { get; }

    public Artwork Artwork { get; }

    /// <summary>Pixels per unit.</summary>
    public float Step { get; }

    /// <summary>Its pixels on the page.</summary>
    public SKRectI Source { get; }

    /// <summary>The same pixels, relative to the upper left corner of the artwork's frame.</summary>
    public SKRectI Place { get; }

    /// <summary>How the picture is stretched. Only set if it has borders.</summary>
    public SKLattice Lattice { get; }

    /// <summary>The pixels that an artwork needs, margins included, relative to its frame's upper left corner.</summary>
    public static SKRectI PlaceOf(Artwork artwork, int step)
    {
        var place = artwork.Drawn;
        var fine = step * artwork.Detail;
        place.Offset(-artwork.Frame.Left, -artwork.Frame.Top);
        return new SKRectI(
            (int)MathF.Floor(place.Left * fine) - Margin, (int)MathF.Floor(place.Top * fine) - Margin,
            (int)MathF.Ceiling(place.Right * fine) + Margin, (int)MathF.Ceiling(place.Bottom * fine) + Margin);
    }

    private SKLattice LatticeOf(Insets edges, Insets over, (float From, float To)? waist)
    {
        var top = Source.Top + Fixed(over.Top + edges.Top);
        var bottom = Source.Bottom - Fixed(edges.Bottom + over.Bottom);
        return new SKLattice
        {
            Bounds = Source,
            XDivs = [Source.Left + Fixed(over.Left + edges.Left), Source.Right - Fixed(edges.Right + over.Right)],
            YDivs = waist is { } band
                ? [top, Source.Top + Fixed(over.Top + band.From), Source.Top + Fixed(over.Top + band.To), bottom]
                : [top, bottom],
        };

        // The cells of a lattice don't blend into each other, so each border includes the margin and at least one pixel of the
        // picture. Otherwise a turned picture would have jagged edges.
        int Fixed(float units) => Margin + Math.Max(1, (int)MathF.Round(units * Step));
    }
}
