using SkiaSharp;
using Tarrowind.Engine.Hosting;

namespace Tarrowind.Engine.Drawing;

/// <summary>All pictures by name. A missing one is reported once and shown as a stand-in that nobody overlooks.</summary>
public sealed class Art
{
    private const string StandIn = """
        <svg xmlns="http://www.w3.org/2000/svg" viewBox="-16 -16 32 32">
          <path d="M-15-15H15V15H-15Z" fill="#FF00C8" stroke="#2B1B2E" stroke-width="2"/>
          <path d="M-8-8L8 8M8-8L-8 8" stroke="#FFF" stroke-width="5" stroke-linecap="round"/>
        </svg>
        """;

    /// <summary>Figures are also shown larger than in the field, and their parts turn, so they are drawn finer.</summary>
    private const int FigureDetail = 2;

    private readonly Problems problems;
    private readonly Lazy<Dictionary<string, Sprite>> sprites;
    private Sprite standIn = null!;

    /// <summary>Begins to draw them on other threads; the first one that is asked for waits until all are there.</summary>
    /// <param name="figures">The parts of all puppets. They share their pages with nothing else, so that a crowd draws in one go.</param>
    /// <param name="step">Pixels per unit.</param>
    internal Art(string folder, IEnumerable<SvgSource> figures, int step, Problems problems)
    {
        this.problems = problems;
        sprites = new Lazy<Dictionary<string, Sprite>>(() =>
        {
            var loaded = new Dictionary<string, Sprite>();
            Load([.. figures], step * FigureDetail, loaded);
            Load([.. Files(folder)], step, loaded);
            return loaded;
        });
        ThreadPool.QueueUserWorkItem(static art => _ = art.sprites.Value, this, preferLocal: false);
    }

    public Sprite? Find(SpriteId id)
    {
        if (id.IsNone)
            return null;
        if (sprites.Value.TryGetValue(id.Name, out var sprite))
            return sprite;

        problems.Add($"art/{id}.svg", "is missing");
        return sprites.Value[id.Name] = standIn;
    }

    private static IEnumerable<SvgSource> Files(string folder)
    {
        var files = Directory.Exists(folder) ? Directory.GetFiles(folder, "*.svg", SearchOption.AllDirectories) : [];
        Array.Sort(files, StringComparer.Ordinal);
        return files.Select(file => new SvgSource(Path.ChangeExtension(Path.GetRelativePath(folder, file), null).Replace('\\', '/'),
            () => File.ReadAllText(file)));
    }

    /// <summary>Draws them on common pages.</summary>
    private void Load(SvgSource[] drawings, float step, Dictionary<string, Sprite> into)
    {
        var artworks = new Artwork[drawings.Length + 1];
        artworks[^1] = Artwork.Read(StandIn);
        Parallel.For(0, drawings.Length, i =>
        {
            try
            {
                artworks[i] = Artwork.Read(drawings[i].Read());
            }
            catch (FormatException error)
            {
                problems.Add($"art/{drawings[i].Name}.svg", error.Message);
                artworks[i] = artworks[^1];
            }
        });

        var pixels = Atlas.Bake(artworks, step);
        standIn = new Sprite(artworks[^1], pixels[^1]);
        for (var i = 0; i < drawings.Length; i++)
            into[drawings[i].Name] = new Sprite(artworks[i], pixels[i]);
    }
}

/// <summary>An SVG text and the name of the sprite that is made from it.</summary>
internal sealed record SvgSource(string Name, Func<string> Read);
