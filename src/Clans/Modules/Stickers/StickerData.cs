namespace Tarrowind.Clans.Model.Chat.Stickers;

public enum StickerType
{
    Buyable = 0,

    /// <summary>Offered only to those who own it.</summary>
    Hided = 1,
}

/// <summary>A sticker of a pack.</summary>
/// <param name="picture">Never loaded itself.</param>
public sealed class StickerData(JSONNode json, LoadableSprite picture)
{
    private readonly PLong price = json["price"].AsLong();

    public string Id { get; } = json["id"].TextOr("");

    /// <summary>Hard currency.</summary>
    public long Price => price;

    public StickerType StickerType { get; } = (StickerType)json["sticker_type"].AsInt();

    /// <summary>For one view, which disposes it.</summary>
    public LoadableSprite Picture => picture.TransientInstance;
}

public sealed record StickerPack(string Id, IReadOnlyList<StickerData> Stickers);

/// <param name="UsageCount">How often the player has sent it.</param>
public sealed record OwnedSticker(string Id, int UsageCount = 0);
