namespace Tarrowind.Engine.Drawing;

/// <summary>Packs artworks, drawn at one resolution, on few pages: sprites of the same page can share a draw call.</summary>
internal sealed class Atlas
{
    public static readonly Atlas Empty = new([], 0);

    /// <summary>Clear pixels between pictures, which would otherwise run into each other in mipmaps.</summary>
    private const int Gap = 2;

    /// <summary>Page width in units, and its limit in pixels. Larger pages would take longer to send, and waste memory.</summary>
    private const int PageUnits = 512, LargestPage = 2048;

    /// <param name="artworks">Neighbours share pages, so those that are seen together should be next to each other.</param>
    /// <param name="step">Pixels per unit.</param>
    public Atlas(Artwork[] artworks, int step)
    {
        Step = step;
        Pictures = new Pixels[artworks.Length];
        var places = Array.ConvertAll(artworks, artwork => Pixels.PlaceOf(artwork, step));
        var width = Math.Min(PageUnits * step, LargestPage);
        var waiting = Enumerable.Range(0, places.Length).ToList();
        while (waiting.Count > 0)
        {
            var page = new Page();
            Pages.Add(page);
            foreach (var (next, corner) in Fill(waiting, places, new SKSizeI(width, width / 2)))
            {
                Pictures[next] = new Pixels(page, artworks[next], step, places[next], corner);
                page.Add(Pictures[next]);
                waiting.Remove(next);
            }
        }
    }

    public int Step { get; }

    /// <summary>In the order of the artworks.</summary>
    public Pixels[] Pictures { get; }

    /// <summary>Each page is drawn only when it's needed.</summary>
    public List<Page> Pages { get; } = [];

    public void LetGo() => Pages.ForEach(static page => page.LetGo());

    /// <summary>
    /// Takes as many pictures from the front of the queue as could fit on one page and sets them on shelves, the tallest first.
    /// Some may find no room. The tallest always does: if it is larger than a page, its page grows.
    /// </summary>
    private static List<(int Index, SKPointI Corner)> Fill(List<int> waiting, SKRectI[] places, SKSizeI page)
    {
        var area = 0L;
        var taken = waiting.TakeWhile((next, i) =>
        {
            area += (long)places[next].Width * places[next].Height;
            return i == 0 || area <= page.Width * page.Height;
        });

        var set = new List<(int, SKPointI)>();
        var x = 0;
        var y = 0;
        var shelf = 0;
        foreach (var next in taken.OrderByDescending(next => places[next].Height))
        {
            var size = places[next].Size;
            if (x > 0 && x + size.Width > page.Width)
            {
                x = 0;
                y += shelf;
                shelf = 0;
            }
            if (set.Count > 0 && (y + size.Height > page.Height || size.Width > page.Width))
                continue;
            set.Add((next, new SKPointI(x, y)));
            x += size.Width + Gap;
            shelf = Math.Max(shelf, size.Height + Gap);
        }

        return set;
    }
}
