namespace Tarrowind.GameCore.Adapters;

/// <summary>Which picture of a badge is meant: that of the level that was reached, or of the one to come.</summary>
public enum BadgeOffsetType
{
    CurrentIcon = -1,
    NextIcon = 0,
}

/// <summary>Pictures and texts of badges. Where a small picture is missing, the next larger one stands in.</summary>
public interface IBadgeDataContainer
{
    SpriteId GetLargeIcon(string id, int level, BadgeOffsetType badgeOffset);

    SpriteId GetMediumIcon(string id, int level, BadgeOffsetType badgeOffset);

    SpriteId GetSmallIcon(string id, int level, BadgeOffsetType badgeOffset);

    string? GetDescriptionKey(string id);

    void AddConfig(IBadgeConfig config);
}
