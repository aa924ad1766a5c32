using Tarrowind.GameCore.Ui.Resources;

namespace Tarrowind.GameCore.Adapters;

/// <summary>Which picture of a badge to show: the one for the level reached, or for the next.</summary>
public enum BadgeOffsetType
{
    CurrentIcon = -1,
    NextIcon = 0,
}

/// <summary>
/// Pictures and texts of badges. Each picture returned is for one view, which disposes it. A missing size is replaced by the next
/// larger one.
/// </summary>
public interface IBadgeDataContainer
{
    LoadableSprite? GetLargeIcon(string id, int level, BadgeOffsetType badgeOffset);

    LoadableSprite? GetMediumIcon(string id, int level, BadgeOffsetType badgeOffset);

    LoadableSprite? GetSmallIcon(string id, int level, BadgeOffsetType badgeOffset);

    string? GetDescriptionKey(string id);

    void AddConfig(IBadgeConfig config);
}
