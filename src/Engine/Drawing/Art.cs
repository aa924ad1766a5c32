using System.Collections.Concurrent;

namespace Tarrowind.Engine.Drawing;

/// <summary>All pictures by name. A missing one is reported and shown as a conspicuous placeholder.</summary>
public sealed class Art : IDisposable
{
    /// <summary>Frames for which an unused page is kept even over budget, as it may be about to be shown.</summary>
    private const int Patience = 90;

    private const int FramesBetweenSweeps = 600, FramesBetweenTrims = 300;

    /// <summary>
    /// Frames from <see cref="Retire"/> to garbage collection. By then the old scene is gone, and the new one still hidden.
    /// </summary>
    private const int FramesToReplace = 5;

    /// <summary>The greatest width and height of a downloaded picture, in pixels.</summary>
    private const int LargestDownload = 4096;

    /// <summary>Number of first frames in which all cores draw the pictures in use. Reading ahead begins afterwards.</summary>
    private const int Opening = 60;

    private readonly Problems problems;
    private readonly string folder;
    private readonly Lazy<Sprite> standIn;
    private readonly ConcurrentDictionary<string, Sprite> found = new();
    private readonly Func<string, Sprite> search;

    /// <summary>Downloaded pictures. Nobody releases them, so their pages are freed once the sprite is unused.</summary>
    private readonly List<(Page Page, WeakReference<Sprite> Sprite)> downloads = [];

    /// <summary>Other threads read it, so it is replaced and never changed.</summary>
    private Lazy<Dictionary<string, Album>> albums;

    private int frame, frameOfSweep;
    private int? frameOfCollection;
    private bool isSweepRequested, isAllRead, hasLetGo;

    /// <param name="figures">The parts of all puppets.</param>
    /// <param name="step">Pixels per unit.</param>
    /// <param name="first">The albums that the program shows first. Other threads read them at once.</param>
    internal Art(string folder, IEnumerable<SvgSource> figures, int step, Problems problems, string[] first)
    {
        Step = step;
        this.folder = folder;
        this.problems = problems;
        search = Search;
        // The art folder's first albums are already being read while the figures are listed.
        albums = new Lazy<Dictionary<string, Album>>(() =>
            new(Sort(SvgSource.Below(folder, problems), first).Concat(Sort(figures, first))));
        standIn = new Lazy<Sprite>(() => new Sprite(new Atlas([Artwork.StandIn], step).Pictures[0]));
        if (first.Length > 0)
            ThreadPool.QueueUserWorkItem(static art => _ = art.albums.Value, this, preferLocal: false);
    }

    /// <summary>
    /// Pixels per unit. After a change, other threads redraw the pictures in use, except downloads. Then all are replaced between
    /// two frames.
    /// </summary>
    public int Step { get; set; }

    /// <summary>Increases whenever redrawn pictures replace the old ones.</summary>
    public int Edition { get; private set; }

    /// <summary>
    /// Limit for pages in memory, in bytes: 26 MB at the lowest resolution. Above it, unused pages are freed, the longest unused
    /// first. Pages in use may exceed it.
    /// </summary>
    private long Budget => (26L << 20) * Step * Step / (DeviceScreen.SmallestStep * DeviceScreen.SmallestStep);

    public Sprite? Find(SpriteId id)
    {
        if (id.IsNone)
            return null;
        var sprite = found.GetOrAdd(id.Name, search);
        sprite.Pixels.Page.Prepare(isUrgent: frame <= Opening);
        return sprite;
    }

    /// <summary>Makes a sprite from a downloaded SVG, PNG, JPEG or WebP file. May be called from any thread.</summary>
    /// <returns>Null if the file is no picture, or too large.</returns>
    public Sprite? Read(byte[] file)
    {
        using var image = SKImage.FromEncodedData(file);
        var (artwork, step) = image != null ? (Artwork.Of(image), 1) : (Artwork.From(file), Step);
        if (artwork == null
            || MathF.Max(artwork.Canvas.Width, artwork.Canvas.Height) * artwork.Detail * step > LargestDownload)
            return null;

        var sprite = new Sprite(new Atlas([artwork], step).Pictures[0]);
        lock (downloads)
            downloads.Add((sprite.Pixels.Page, new WeakReference<Sprite>(sprite)));
        return sprite;
    }

    /// <summary>Reads a folder's pictures on other threads. Tries again if it was missing or unreadable before.</summary>
    /// <returns>Whether any could be read.</returns>
    public Task<bool> Load(string album)
    {
        if (!albums.Value.ContainsKey(album))
            LookAgain();
        return albums.Value.GetValueOrDefault(album)?.Load() ?? Task.FromResult(false);
    }

    /// <summary>Reads every drawing, so that all broken ones are reported.</summary>
    public void ReadAll()
    {
        foreach (var album in albums.Value.Values)
            album.Find("");
    }

    /// <summary>Call before changing the scene: the old pictures may then be freed as soon as others need the memory.</summary>
    public void Retire()
    {
        frameOfCollection = frame + FramesToReplace;
        foreach (var album in albums.Value.Values)
            foreach (var page in album.Pages)
                page.Idle += Patience;
    }

    /// <summary>Call on the render thread.</summary>
    public void Dispose()
    {
        foreach (var album in albums.Value.Values)
            album.LetGo();
        lock (downloads)
            downloads.ForEach(static download => download.Page.LetGo());
    }

    /// <summary>Some frames later, frees the downloaded pictures that nothing refers to.</summary>
    internal void RequestSweep() => isSweepRequested = true;

    /// <summary>Call on the render thread once a frame, before anything is drawn.</summary>
    /// <param name="card">Null without a window: the game then only draws a few pictures and ends, so nothing is freed.</param>
    internal void BeginFrame(GRContext? card)
    {
        if (!albums.IsValueCreated)
            return;

        FollowStep(card);
        if (card == null)
            return;

        KeepToBudget(card);
        FreeUnusedDownloads();
        if (frame == frameOfCollection)
            Heaps.Collect();
        if (frame++ > Opening && !isAllRead)
            ReadAhead();
    }

    /// <param name="first">Albums to start reading immediately.</param>
    private IEnumerable<KeyValuePair<string, Album>> Sort(IEnumerable<SvgSource> drawings, params string[] first)
    {
        foreach (var drawn in drawings.GroupBy(static source => source.Album))
        {
            var album = new Album([.. drawn], () => Step, problems);
            if (first.Contains(drawn.Key))
                album.BeginReading();
            yield return KeyValuePair.Create(drawn.Key, album);
        }
    }

    /// <summary>Adds folders that were created since the last look.</summary>
    private void LookAgain()
    {
        var known = albums.Value;
        var added = Sort(SvgSource.Below(folder, problems)).Where(album => !known.ContainsKey(album.Key));
        albums = new Lazy<Dictionary<string, Album>>(new Dictionary<string, Album>(known.Concat(added)));
        foreach (var (name, sprite) in found)
            if (sprite == standIn.Value)
                found.TryRemove(name, out _);
    }

    private Sprite Search(string name)
    {
        if (albums.Value.GetValueOrDefault(SvgSource.AlbumOf(name))?.Find(name) is { } sprite)
            return sprite;
        problems.Add($"art/{name}.svg", "is missing");
        return standIn.Value;
    }

    private void FollowStep(GRContext? card)
    {
        var isReady = true;
        foreach (var album in albums.Value.Values)
            isReady &= album.IsReadyFor(Step);
        if (!isReady)
            return;
        // Sends one page a frame, as each takes a few milliseconds. The old ones are shown until the last has been sent.
        if (card != null)
            foreach (var album in albums.Value.Values)
                if (album.SendNext(card))
                    return;
        foreach (var album in albums.Value.Values)
            if (album.Take())
                Edition++;
    }

    private void KeepToBudget(GRContext card)
    {
        var held = 0L;
        Page? idlest = null;
        foreach (var album in albums.Value.Values)
        {
            foreach (var page in album.Pages)
            {
                page.Idle++;
                if (!page.IsHeld)
                    continue;
                held += page.Bytes;
                if (page.Idle > (idlest?.Idle ?? Patience))
                    idlest = page;
            }
        }

        if (held > Budget && idlest != null)
        {
            idlest.LetGo();
            // Otherwise Skia would keep the texture for reuse, just when another page needs the room.
            card.PurgeUnlockedResources(scratchResourcesOnly: true);
            hasLetGo = true;
        }

        // Pages are freed when the player has moved on to something else, and that leaves holes in the heap.
        if (hasLetGo && frame % FramesBetweenTrims == 0)
        {
            hasLetGo = false;
            Heaps.ReturnHoles();
        }
    }

    /// <summary>Loads the remaining albums one by one, so that no screen has to wait for its pictures when it opens.</summary>
    private void ReadAhead()
    {
        foreach (var album in albums.Value.Values)
        {
            if (album.IsRead)
                continue;
            if (!album.IsAsked)
                album.Prepare();
            return;
        }

        // Most of the garbage of a whole run comes from reading the drawings, so it's collected now.
        isAllRead = true;
        Heaps.Collect();
    }

    private void FreeUnusedDownloads()
    {
        lock (downloads)
        {
            // Only the garbage collector finds out what is unused, and steady frames give it no reason to run.
            if (isSweepRequested && downloads.Count > 0 && frame >= frameOfSweep + FramesBetweenSweeps)
            {
                isSweepRequested = false;
                frameOfSweep = frame;
                GC.Collect(GC.MaxGeneration, GCCollectionMode.Forced, blocking: false);
            }

            for (var i = downloads.Count - 1; i >= 0; i--)
            {
                if (downloads[i].Sprite.TryGetTarget(out _))
                    continue;
                downloads[i].Page.LetGo();
                downloads.RemoveAt(i);
            }
        }
    }
}
