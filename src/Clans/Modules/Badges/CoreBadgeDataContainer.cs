/*
 * Finds pictures and texts for a badge's level, over all sets added to it. Lookups by level go
 * through FindLevelData, which gives null for an unknown id or a level past the last one, and the
 * other methods pass that null on.
 */
namespace Tarrowind.Clans.Model.Badges;

/// <inheritdoc/>
public sealed class CoreBadgeDataContainer : IBadgeDataContainer
{
    private readonly Dictionary<string, IBadgeConfigData> badgeConfigs = [];

    public void AddConfig(IBadgeConfig config)
    {
        // The first definition of an id wins. The storages add the game's own set first, so it
        // takes precedence over the built-in ones.
        foreach (var definition in config.BadgesConfig)
            badgeConfigs.TryAdd(definition.Id, definition);
    }

    /// <summary>Returns the first level for a badge that isn't earned yet.</summary>
    public BadgeLevelData? FindLevelData(string id, int level, BadgeOffsetType badgeOffset) =>
        badgeConfigs.GetValueOrDefault(id)?.LevelData.ElementAtOrDefault(Math.Max(0, level + (int)badgeOffset));

    public LoadableSprite? GetLargeIcon(string id, int level, BadgeOffsetType badgeOffset) =>
        FindLevelData(id, level, badgeOffset)?.LargeIcon?.TransientInstance;

    public LoadableSprite? GetMediumIcon(string id, int level, BadgeOffsetType badgeOffset) =>
        FindLevelData(id, level, badgeOffset)?.MediumIcon?.TransientInstance ?? GetLargeIcon(id, level, badgeOffset);

    /// <summary>
    /// Falls back to the medium and then the large picture, so a level that defines only LargeIcon
    /// has a picture in each size.
    /// </summary>
    public LoadableSprite? GetSmallIcon(string id, int level, BadgeOffsetType badgeOffset) =>
        FindLevelData(id, level, badgeOffset)?.SmallIcon?.TransientInstance ?? GetMediumIcon(id, level, badgeOffset);

    public string? GetDescriptionKey(string id) => badgeConfigs.GetValueOrDefault(id)?.Description;

    public string? GetValueUnitKey(string id, int level) => FindLevelData(id, level, BadgeOffsetType.NextIcon)?.ValueUnitKey;
}

public static class BadgeDataContainerExtensions
{
    /// <summary>
    /// Null if no added set defines the subscription badge.
    /// </summary>
    public static LoadableSprite? GetSubscriptionIcon(this IBadgeDataContainer container) =>
        container.GetMediumIcon(StoreAdditionalBadges.SubscriptionBadgeKey, 1, BadgeOffsetType.CurrentIcon);
}
