namespace Tarrowind.Clans;

/// <summary>Pictures to choose from. Servers store only the index, so new ones must go at the end.</summary>
public sealed class PredefinedIconsContainer(SpritePack defaultIcon, IReadOnlyList<SpritePack> icons)
{
    public PredefinedIconsContainer(JSONNode json)
        : this(Pack(json["folder"], json["default"]), [.. json["icons"].Select(name => Pack(json["folder"], name))]) { }

    public int Count => icons.Count;

    public SpritePack this[Icon? icon] => GetIconByIndexOrDefault((icon as PredefinedIcon)?.Id ?? -1);

    public SpritePack GetIconByIndexOrDefault(long index) => index >= 0 && index < Count ? icons[(int)index] : defaultIcon;

    private static SpritePack Pack(JSONNode folder, JSONNode name)
    {
        var picture = new SpriteId($"{folder.Text}/{name.Text}");
        return new SpritePack(picture, picture);
    }
}

/// <summary>Our own pictures of emoji, by code point: 1f600, or 263a-fe0f for a sequence.</summary>
public sealed class EmojiSpritesConfig(JSONNode json)
{
    public IReadOnlyDictionary<string, SpriteId> Sprites { get; } =
        json["names"].ToDictionary(static name => name.TextOr(""), name => new SpriteId($"{json["folder"].Text}/{name.Text}"));

    public SpriteId GetSpriteByName(string name) => Sprites.GetValueOrDefault(name);
}
