namespace Tarrowind.Clans.Model.Chat.Stickers;

public enum StickerType
{
    Buyable = 0,

    /// <summary>Shown only to players who own it.</summary>
    Hided = 1,
}

/// <summary>A sticker of a pack.</summary>
/// <param name="picture">Only a template: each view loads an instance of its own.</param>
public sealed class StickerData(JSONNode json, LoadableSprite picture)
{
    private readonly PLong price = json["price"].AsLong();

    public string Id { get; } = json["id"].TextOr("");

    /// <summary>Hard currency.</summary>
    public long Price => price;

    public StickerType StickerType { get; } = (StickerType)json["sticker_type"].AsInt();

    /// <summary>A new instance for one view, which must dispose it.</summary>
    public LoadableSprite Picture => picture.TransientInstance;
}

public sealed record StickerPack(string Id, IReadOnlyList<StickerData> Stickers);

/// <param name="UsageCount">How often the player has sent it.</param>
public sealed record OwnedSticker(string Id, int UsageCount = 0);
