namespace Tarrowind.GameCore.Adapters;

/// <summary>A set of badges.</summary>
public interface IBadgeConfig
{
    IReadOnlyList<IBadgeConfigData> BadgesConfig { get; }
}

/// <summary>A badge as defined in the configuration.</summary>
public interface IBadgeConfigData
{
    string Id { get; }

    /// <summary>A text key.</summary>
    string Description { get; }

    IReadOnlyList<BadgeLevelData> LevelData { get; }

    BadgeType BadgeType { get; }

    int MaxLevel { get; }

    /// <summary>Shows every level reached as a badge of its own.</summary>
    bool MultiBadges { get; }

    bool DontSendOnServer { get; }

    IGameBadge AsGameBadge { get; }
}

/// <summary>A badge with the requirements for its levels, which a server may change.</summary>
public interface IGameBadge
{
    string Id { get; }

    bool MultiBadges { get; }

    bool DontSendOnServer { get; }

    int MaxLevel { get; }

    BadgeType BadgeType { get; }

    /// <summary>The total progress needed for the next level; infinite after the last.</summary>
    double GetUpgradeValue(int currentLevel);

    /// <summary>What the next level costs; null after the last.</summary>
    int? GetPrice(int currentLevel);

    void AddLevelData(int level, BadgeLevelData levelData);

    void FromJson(JSONNode node);
}
