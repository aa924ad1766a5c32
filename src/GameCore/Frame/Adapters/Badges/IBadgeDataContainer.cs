using Tarrowind.GameCore.Ui.Resources;

namespace Tarrowind.GameCore.Adapters;

/// <summary>Which picture of a badge is meant: that of the level that was reached, or of the one to come.</summary>
public enum BadgeOffsetType
{
    CurrentIcon = -1,
    NextIcon = 0,
}

/// <summary>
/// Pictures and texts of badges. Each picture is for one view, which disposes it. Where a small one is missing, the next larger
/// one stands in.
/// </summary>
public interface IBadgeDataContainer
{
    LoadableSprite? GetLargeIcon(string id, int level, BadgeOffsetType badgeOffset);

    LoadableSprite? GetMediumIcon(string id, int level, BadgeOffsetType badgeOffset);

    LoadableSprite? GetSmallIcon(string id, int level, BadgeOffsetType badgeOffset);

    string? GetDescriptionKey(string id);

    void AddConfig(IBadgeConfig config);
}
