using SkiaSharp;

namespace Tarrowind.Engine.Drawing;

/// <summary>Turns drawings into pixels and packs them into few large pages, since a page is drawn from in one go.</summary>
internal static class Atlas
{
    private const int PageSize = 2048;

    /// <summary>
    /// Clear pixels round each picture. They belong to it: its edge is as smooth as its inside, however it is turned. Half of
    /// them would do for that; the rest keeps neighbours away when a picture is drawn smaller.
    /// </summary>
    private const int Margin = 2;

    /// <summary>Draws all of them on all processors, in the given order.</summary>
    /// <param name="step">Pixels per unit.</param>
    public static Pixels[] Bake(IReadOnlyList<Artwork> artworks, float step)
    {
        var places = new SKRectI[artworks.Count];
        for (var i = 0; i < places.Length; i++)
            places[i] = InPixels(artworks[i], step);

        var spots = Pack(places, out var pageSizes);
        var pages = new SKBitmap[pageSizes.Count];
        for (var i = 0; i < pages.Length; i++)
            pages[i] = new SKBitmap(new SKImageInfo(pageSizes[i].Width, pageSizes[i].Height, SKImageInfo.PlatformColorType, SKAlphaType.Premul));
        Parallel.For(0, places.Length, i => Draw(artworks[i], step, places[i], pages[spots[i].Page], spots[i].Corner));

        var finished = Array.ConvertAll(pages, static page => new Page(page));
        var pixels = new Pixels[places.Length];
        for (var i = 0; i < pixels.Length; i++)
            pixels[i] = new Pixels(finished[spots[i].Page], SKRectI.Create(spots[i].Corner, places[i].Size), places[i], step);
        return pixels;
    }

    /// <summary>What a picture needs, counted in whole pixels from the upper left corner of its frame.</summary>
    private static SKRectI InPixels(Artwork artwork, float step)
    {
        var (drawn, frame) = (artwork.Drawn, artwork.Frame);
        return new SKRectI(
            (int)MathF.Floor((drawn.Left - frame.Left) * step) - Margin, (int)MathF.Floor((drawn.Top - frame.Top) * step) - Margin,
            (int)MathF.Ceiling((drawn.Right - frame.Left) * step) + Margin, (int)MathF.Ceiling((drawn.Bottom - frame.Top) * step) + Margin);
    }

    /// <summary>Sets the pictures side by side on shelves, the highest first. One that is larger than a page gets its own.</summary>
    private static (int Page, SKPointI Corner)[] Pack(SKRectI[] places, out List<SKSizeI> pages)
    {
        var spots = new (int, SKPointI)[places.Length];
        pages = [];
        var (page, x, y, shelf) = (-1, 0, 0, 0);
        foreach (var i in Enumerable.Range(0, places.Length).OrderByDescending(i => places[i].Height))
        {
            var (width, height) = (places[i].Width, places[i].Height);
            if (width > PageSize || height > PageSize)
            {
                spots[i] = (pages.Count, default);
                pages.Add(new SKSizeI(width, height));
                continue;
            }

            if (x + width > PageSize)
                (x, y, shelf) = (0, y + shelf, 0);
            if (page < 0 || y + height > PageSize)
            {
                (page, x, y, shelf) = (pages.Count, 0, 0, 0);
                pages.Add(default);
            }

            spots[i] = (page, new SKPointI(x, y));
            x += width;
            shelf = Math.Max(shelf, height);
            pages[page] = new SKSizeI(PageSize, y + shelf);
        }

        return spots;
    }

    /// <summary>Draws straight into the picture's part of the page, so that every processor can work on the same page.</summary>
    private static void Draw(Artwork artwork, float step, SKRectI place, SKBitmap page, SKPointI corner)
    {
        using var part = SKSurface.Create(page.Info.WithSize(place.Width, place.Height), page.GetAddress(corner.X, corner.Y), page.RowBytes);
        var canvas = part.Canvas;
        canvas.Clear();
        canvas.Translate(-place.Left, -place.Top);
        canvas.Scale(step);
        canvas.Translate(-artwork.Frame.Left, -artwork.Frame.Top);
        canvas.ClipRect(artwork.Canvas, SKClipOperation.Intersect, true);
        canvas.DrawPicture(artwork.Picture);
    }
}

/// <summary>Where a sprite's pixels are.</summary>
/// <param name="Source">On the page.</param>
/// <param name="Place">The same pixels, counted from the upper left corner of the sprite.</param>
/// <param name="Step">Pixels per unit.</param>
internal sealed record Pixels(Page Page, SKRectI Source, SKRectI Place, float Step);

/// <summary>A large image that many sprites share.</summary>
internal sealed class Page
{
    private SKImage image;

    public Page(SKBitmap pixels)
    {
        pixels.SetImmutable();
        image = SKImage.FromBitmap(pixels);
        pixels.Dispose();
    }

    /// <summary>Moves to the graphics card when it is first drawn there.</summary>
    public SKImage Image(GRContext? card)
    {
        if (card != null && !image.IsTextureBacked)
        {
            var texture = image.ToTextureImage(card, mipmapped: true);
            image.Dispose();
            image = texture;
        }

        return image;
    }
}
