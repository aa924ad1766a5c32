namespace Tarrowind.Engine.Figures;

/// <summary>One piece of a puppet. Positions are those in the drawing, but with y up.</summary>
/// <param name="Pivot">The point about which it turns.</param>
/// <param name="Parent">The part that carries it; -1 for the root, which carries all.</param>
internal sealed record Part(string Name, Vector2 Pivot, int Parent)
{
    /// <summary>The part whose pivot this one always stretches to, as a leg does to its foot; -1 for none.</summary>
    public int Reaches { get; init; } = -1;

    /// <summary>The loose end, which lags behind and keeps swinging; null for a stiff part.</summary>
    public Vector2? Tip { get; init; }

    /// <summary>Whether it is visible, unless a clip says otherwise.</summary>
    public bool Shown { get; init; }

    /// <summary>Its own small SVG; null for an empty part, which only carries other things.</summary>
    public string? Drawing { get; init; }
}

/// <summary>A drawing whose parts can be moved, with all clips that move it.</summary>
internal sealed class Puppet(string name, Rect room, Part[] parts, int[] order)
{
    /// <summary>Index of the part that carries all others. It has no drawing.</summary>
    public const int Root = 0;

    /// <summary>The name of the skin that the drawing itself shows.</summary>
    public const string FirstSkin = "1";

    private readonly Dictionary<string, Sprite?[]> wardrobe = [];

    public string Name { get; } = name;

    /// <summary>An area large enough for the puppet even when it lies on the ground with its weapon beside it.</summary>
    public Rect Room { get; } = room.Grow(MathF.Max(room.Width, room.Height));

    /// <summary>In drawing order: the last one is in front.</summary>
    public Part[] Parts { get; } = parts;

    /// <summary>The order in which parts are moved: each comes after its parent and the part that it stretches to.</summary>
    public int[] Order { get; } = order;

    public int NearFoot { get; } = Array.FindIndex(parts, part => part.Name == "foot-near");

    public int FarFoot { get; } = Array.FindIndex(parts, part => part.Name == "foot-far");

    public int Shadow { get; } = Array.FindIndex(parts, part => part.Name == "shadow");

    /// <summary>The parts that are visible unless a clip says otherwise, the last one in front.</summary>
    public int[] Drawn { get; } = [.. Enumerable.Range(0, parts.Length).Where(part => parts[part].Shown)];

    /// <summary>How it stands when nothing moves it.</summary>
    public PartTransform[] Stance { get; } = [.. parts.Select(_ => PartTransform.AsDrawn)];

    /// <summary>The clips by name. Some may show another puppet: the same person seen from another side.</summary>
    public Dictionary<string, Clip> Clips { get; } = [];

    /// <summary>The drawings of all parts in each skin, by the skin's name.</summary>
    public Dictionary<string, string?[]> Skins { get; } = new() { [FirstSkin] = Array.ConvertAll(parts, part => part.Drawing) };

    /// <summary>The parts that are usually visible, and <paramref name="part"/>, which usually isn't.</summary>
    public int[] DrawnWith(int part) => part < 0 ? Drawn : [.. Drawn.Append(part).Order()];

    public int IndexOf(string part)
    {
        for (var i = 0; i < Parts.Length; i++)
            if (Parts[i].Name == part)
                return i;
        return -1;
    }

    /// <summary>The pictures of its parts in one of its skins.</summary>
    public Sprite?[] Dress(string skin, Art art)
    {
        if (!wardrobe.TryGetValue(skin, out var sprites))
            wardrobe[skin] = sprites = [.. Parts.Select((part, i) => part.Drawing is null ? null : art.Find(SpriteOf(skin, i)))];
        return sprites;
    }

    /// <summary>The sources of the sprites of all its skins.</summary>
    public IEnumerable<SvgSource> Drawings =>
        from skin in Skins
        from part in Enumerable.Range(0, Parts.Length)
        where skin.Value[part] is not null && (skin.Key == FirstSkin || IsChanged(skin.Key, part))
        select new SvgSource(SpriteOf(skin.Key, part).Name, $"figures/{Name}.svg", () => skin.Value[part]!);

    private SpriteId SpriteOf(string skin, int part) =>
        new($"figures/{Name}/{Parts[part].Name}{(IsChanged(skin, part) ? " in " + skin : "")}");

    /// <summary>Whether the skin changes this part. If not, it shares the first skin's sprite.</summary>
    private bool IsChanged(string skin, int part) => Skins[skin][part] != Parts[part].Drawing;
}
