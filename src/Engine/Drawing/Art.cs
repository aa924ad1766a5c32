using System.Collections.Concurrent;
using Tarrowind.Engine.Hosting;

namespace Tarrowind.Engine.Drawing;

/// <summary>All pictures by name. A missing one is reported once and shown as a stand-in that nobody overlooks.</summary>
public sealed class Art : IDisposable
{
    /// <summary>
    /// Bytes that pages may take up. What fits in is drawn before anybody asks for it; beyond it the page goes that was not seen
    /// for longest. One frame may need more and gets it.
    /// </summary>
    private const long Budget = 96 << 20;

    /// <summary>Frames in which the processors have better things to do than to draw ahead.</summary>
    private const int Opening = 60;

    private const string StandIn = """
        <svg xmlns="http://www.w3.org/2000/svg" viewBox="-16 -16 32 32">
          <path d="M-15-15H15V15H-15Z" fill="#FF00C8" stroke="#2B1B2E" stroke-width="2"/>
          <path d="M-8-8L8 8M8-8L-8 8" stroke="#FFF" stroke-width="5" stroke-linecap="round"/>
        </svg>
        """;

    private readonly Problems problems;
    private readonly Lazy<ConcurrentDictionary<string, Sprite>> sprites;
    private Sprite[] all = [];
    private Atlas atlas = new([], 0);
    private volatile Atlas? next;
    private int step, frame;

    /// <summary>Begins to read the drawings on other threads. Whoever asks for the first sprite waits until all are known.</summary>
    /// <param name="figures">The parts of all puppets.</param>
    /// <param name="step">Pixels per unit.</param>
    internal Art(string folder, IEnumerable<SvgSource> figures, int step, Problems problems)
    {
        (this.step, this.problems) = (step, problems);
        sprites = new Lazy<ConcurrentDictionary<string, Sprite>>(() => Load([.. figures, .. SvgSource.Below(folder)]));
        ThreadPool.QueueUserWorkItem(static art => _ = art.sprites.Value, this, preferLocal: false);
    }

    /// <summary>
    /// Pixels per unit. After a change all pictures are drawn anew on other threads, then replaced together between two frames.
    /// </summary>
    public int Step
    {
        get => step;
        set
        {
            if (step == value)
                return;
            step = value;
            ThreadPool.QueueUserWorkItem(static art => art.DrawAnew(), this, preferLocal: false);
        }
    }

    public Sprite? Find(SpriteId id)
    {
        if (id.IsNone)
            return null;
        var sprite = sprites.Value.GetOrAdd(id.Name, Miss);
        sprite.Pixels.Page.Prepare();
        return sprite;
    }

    /// <summary>On the thread that draws.</summary>
    public void Dispose() => atlas.Pages.ForEach(static page => page.LetGo());

    /// <summary>Once a frame before anything is drawn, on the thread that draws.</summary>
    internal void BeginFrame()
    {
        frame++;
        if (next is { } drawn && drawn.Step == step)
            Replace(drawn);

        var held = 0L;
        Page? idlest = null, missing = null;
        var isDrawing = false;
        foreach (var page in atlas.Pages)
        {
            page.Idle++;
            if (!page.IsHeld)
            {
                missing ??= page;
                continue;
            }

            held += page.Bytes;
            isDrawing |= !page.IsDrawn;
            if (page.Idle > (idlest?.Idle ?? 1))
                idlest = page;
        }

        if (held > Budget)
            idlest?.LetGo();
        else if (frame > Opening && !isDrawing && held + missing?.Bytes <= Budget)
            missing?.Prepare();
    }

    private ConcurrentDictionary<string, Sprite> Load(SvgSource[] sources)
    {
        var artworks = new Artwork[sources.Length + 1];
        artworks[^1] = Artwork.Read(StandIn);
        Parallel.For(0, sources.Length, i =>
        {
            try
            {
                artworks[i] = Artwork.Read(sources[i].Read()) with { Detail = sources[i].Detail };
            }
            catch (Exception error) when (error is FormatException or IOException)
            {
                problems.Add(sources[i].File, error.Message);
                artworks[i] = artworks[^1];
            }
        });

        atlas = new Atlas(artworks, step);
        all = Array.ConvertAll(atlas.Pixels, static pixels => new Sprite(pixels));
        return new ConcurrentDictionary<string, Sprite>(sources.Zip(all, (source, sprite) => KeyValuePair.Create(source.Name, sprite)));
    }

    private Sprite Miss(string name)
    {
        problems.Add($"art/{name}.svg", "is missing");
        return all[^1];
    }

    /// <summary>Draws what is in use at the new step. The rest follows when it is needed.</summary>
    private void DrawAnew()
    {
        _ = sprites.Value;
        var finer = new Atlas(Array.ConvertAll(atlas.Pixels, static pixels => pixels.Artwork), step);
        for (var i = 0; i < all.Length; i++)
            if (all[i].Pixels.Page.IsHeld)
                _ = finer.Pixels[i].Page.Image(null);
        if (finer.Step == step)
            next = finer;
    }

    private void Replace(Atlas finer)
    {
        next = null;
        atlas.Pages.ForEach(static page => page.LetGo());
        atlas = finer;
        for (var i = 0; i < all.Length; i++)
            all[i].Pixels = finer.Pixels[i];
    }
}
