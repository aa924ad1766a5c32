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

    private readonly string folder;
    private readonly Problems problems;
    private readonly Lazy<Dictionary<string, Sprite>> sprites;
    private Sprite standIn = null!;

    /// <summary>Begins to draw them on other threads; the first one that is asked for waits until all are there.</summary>
    /// <param name="step">Pixels per unit.</param>
    public Art(string folder, int step, Problems problems)
    {
        (this.folder, this.problems) = (folder, problems);
        sprites = new Lazy<Dictionary<string, Sprite>>(() => Load(step));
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

    private Dictionary<string, Sprite> Load(int step)
    {
        var files = Directory.Exists(folder) ? Directory.GetFiles(folder, "*.svg", SearchOption.AllDirectories) : [];
        Array.Sort(files, StringComparer.Ordinal);
        var names = Array.ConvertAll(files, file => Path.ChangeExtension(Path.GetRelativePath(folder, file), null).Replace('\\', '/'));

        var artworks = new Artwork[files.Length + 1];
        artworks[^1] = Artwork.Read(StandIn);
        Parallel.For(0, files.Length, i =>
        {
            try
            {
                artworks[i] = Artwork.Read(File.ReadAllText(files[i]));
            }
            catch (FormatException error)
            {
                problems.Add($"art/{names[i]}.svg", error.Message);
                artworks[i] = artworks[^1];
            }
        });

        var pixels = Atlas.Bake(artworks, step);
        standIn = new Sprite(artworks[^1], pixels[^1]);
        var loaded = new Dictionary<string, Sprite>();
        for (var i = 0; i < names.Length; i++)
            loaded[names[i]] = new Sprite(artworks[i], pixels[i]);
        return loaded;
    }
}
