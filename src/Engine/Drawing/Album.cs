namespace Tarrowind.Engine.Drawing;

/// <summary>The pictures of one folder or figure. They are seen together, so the first request reads them all.</summary>
internal sealed class Album
{
    private readonly SvgSource[] sources;
    private readonly Problems problems;
    private readonly Lazy<Artwork[]> artworks;
    private readonly Lazy<Dictionary<string, Sprite>> sprites;
    private Sprite[] inOrder = [];
    private volatile Atlas atlas = Atlas.Empty;
    private volatile bool isUnreadable;

    /// <summary>The next atlas, which other threads draw at a new resolution or from reread files.</summary>
    private (int Step, Task<Atlas> Drawing)? next;

    /// <param name="step">Returns the pixels per unit. Called when the pictures are read.</param>
    public Album(SvgSource[] sources, Func<int> step, Problems problems)
    {
        this.sources = sources;
        this.problems = problems;
        artworks = new Lazy<Artwork[]>(ReadFiles);
        sprites = new Lazy<Dictionary<string, Sprite>>(() => Read(step()));
    }

    public bool IsRead => sprites.IsValueCreated;

    /// <summary>Whether somebody has asked for the album: it is loaded or loading.</summary>
    public bool IsAsked { get; private set; }

    public List<Page> Pages => atlas.Pages;

    public Sprite? Find(string name)
    {
        IsAsked = true;
        return sprites.Value.GetValueOrDefault(name);
    }

    /// <summary>Starts reading the files on other threads, even before it's known how finely to draw them.</summary>
    public void BeginReading() =>
        ThreadPool.QueueUserWorkItem(static album => _ = album.artworks.Value, this, preferLocal: false);

    /// <summary>Starts loading on other threads, so that its first use does not wait.</summary>
    public void Prepare()
    {
        IsAsked = true;
        ThreadPool.QueueUserWorkItem(static album => _ = album.sprites.Value, this, preferLocal: false);
    }

    /// <summary>Reads the pictures on other threads. Tries again if none could be read before.</summary>
    /// <returns>Whether any could be read.</returns>
    public async Task<bool> Load()
    {
        IsAsked = true;
        // Files that were only read ahead have no sprites yet, so there is nothing to redraw.
        if (isUnreadable && IsRead)
        {
            DropNext();
            next = (atlas.Step, DrawAnew(atlas.Step));
            await next.Value.Drawing.ConfigureAwait(false);
        }
        else
            await Task.Run(() => sprites.Value).ConfigureAwait(false);
        return !isUnreadable;
    }

    /// <summary>If the step (pixels per unit) has changed, other threads redraw the pages in use.</summary>
    /// <returns>True once they are ready for <see cref="Take"/>, or if there is nothing to redraw.</returns>
    public bool IsReadyFor(int step)
    {
        if (next is { } last && last.Step != step)
            DropNext();
        if (!IsRead || next == null && atlas.Step == step)
            return true;
        next ??= (step, DrawAnew(step));
        return next.Value.Drawing.IsCompleted;
    }

    /// <summary>
    /// Sends the next redrawn page that replaces one on the graphics card. Call when redrawing has ended.
    /// </summary>
    /// <returns>False if none is left to send.</returns>
    public bool SendNext(GRContext card)
    {
        if (next is not { } ready)
            return false;

        var pictures = ready.Drawing.GetAwaiter().GetResult().Pictures;
        for (var i = 0; i < inOrder.Length; i++)
        {
            var shown = inOrder[i].Pixels.Page;
            var page = pictures[i].Page;
            var isShrunk = shown.IsOnCard(isShrunk: true);
            if (!shown.IsOnCard() || page.IsOnCard(isShrunk))
                continue;
            // The new page isn't drawn yet if the old one came into use after the redrawing began.
            if (page.IsDrawn)
                page.Image(card, isShrunk);
            else
                page.Prepare();
            return true;
        }

        return false;
    }

    /// <summary>Replaces all pictures with the redrawn ones, which must be ready.</summary>
    /// <returns>False if nothing was redrawn.</returns>
    public bool Take()
    {
        if (next is not { } ready)
            return false;

        atlas.LetGo();
        atlas = ready.Drawing.GetAwaiter().GetResult();
        next = null;
        for (var i = 0; i < inOrder.Length; i++)
            inOrder[i].Pixels = atlas.Pictures[i];
        return true;
    }

    public void LetGo() => atlas.LetGo();

    private Dictionary<string, Sprite> Read(int step)
    {
        atlas = new Atlas(artworks.Value, step);
        inOrder = Array.ConvertAll(atlas.Pictures, static pixels => new Sprite(pixels));
        return sources.Zip(inOrder).ToDictionary(pair => pair.First.Name, pair => pair.Second);
    }

    private Artwork[] ReadFiles()
    {
        var artworks = new Artwork[sources.Length];
        Parallel.For(0, sources.Length, i =>
        {
            try
            {
                artworks[i] = Artwork.Read(sources[i].Read());
            }
            catch (Exception error) when (error is FormatException or IOException or UnauthorizedAccessException)
            {
                problems.Add(sources[i].File, error.Message);
                artworks[i] = Artwork.StandIn;
            }
        });

        isUnreadable = artworks.All(static artwork => artwork == Artwork.StandIn);
        return artworks;
    }

    private void DropNext()
    {
        // If the atlas is still being drawn, it's freed afterwards.
        if (next is { } unwanted)
            LetGo(unwanted.Drawing).Forget();
        next = null;
    }

    private static async Task LetGo(Task<Atlas> unwanted) => (await unwanted).LetGo();

    /// <summary>
    /// Redraws the pages in use on other threads. Not part of <see cref="IsReadyFor"/>, which would then allocate the closure
    /// in every frame.
    /// </summary>
    private Task<Atlas> DrawAnew(int step) => Task.Run(() =>
    {
        var artworks = isUnreadable ? ReadFiles() : Array.ConvertAll(atlas.Pictures, static pixels => pixels.Artwork);
        var other = new Atlas(artworks, step);
        for (var i = 0; i < inOrder.Length; i++)
            if (inOrder[i].Pixels.Page.IsHeld)
                _ = other.Pictures[i].Page.Image(null);
        return other;
    });
}
