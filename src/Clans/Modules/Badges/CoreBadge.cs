namespace Tarrowind.Clans.Model.Badges;

/// <summary>A badge as defined in the configuration. Level entry i describes level i + 1.</summary>
public sealed class BadgeConfigData(JSONNode json) : IBadgeConfigData
{
    private readonly List<BadgeLevelData> levelData = [.. json["levels"].Select(level => new BadgeLevelData
    {
        LargeIcon = new DirectReferenceSprite(new SpriteId(level["icon"].TextOr(""))),
        ValueUnitKey = json["unit"].GetStringOrDefault(null),
        // Badges that are only sold have no value: no progress is enough for them.
        UpgradeValue = double.PositiveInfinity,
    }.ApplyJson(level))];

    public string Id { get; } = json["id"].TextOr("");

    public string Description { get; } = json["description"].TextOr("");

    public IReadOnlyList<BadgeLevelData> LevelData => levelData;

    public BadgeType BadgeType { get; } = Enum.Parse<BadgeType>(json["type"].TextOr(nameof(BadgeType.ByAchieve)));

    public int MaxLevel => levelData.Count;

    public bool MultiBadges { get; } = json["multi_badges"].AsBool();

    public bool DontSendOnServer { get; } = json["dont_send_on_server"].AsBool();

    public IGameBadge AsGameBadge => new CoreBadge(this, levelData);
}

/// <summary>A set of badges.</summary>
public sealed class CoreBadgesConfig(JSONNode set) : IBadgeConfig
{
    public IReadOnlyList<IBadgeConfigData> BadgesConfig { get; } = [.. set.Select(static badge => new BadgeConfigData(badge))];
}

/// <summary>A badge that can be earned or bought.</summary>
/// <param name="levelData">The definition's own list: changing a level here changes the definition.</param>
public sealed class CoreBadge(IBadgeConfigData definition, List<BadgeLevelData> levelData) : IGameBadge
{
    public string Id => definition.Id;

    public bool MultiBadges => definition.MultiBadges;

    public bool DontSendOnServer => definition.DontSendOnServer;

    public BadgeType BadgeType => definition.BadgeType;

    /// <summary>The highest level in the configuration. Levels added later don't raise it.</summary>
    public int MaxLevel { get; } = levelData.Count;

    public double GetUpgradeValue(int currentLevel) =>
        levelData.ElementAtOrDefault(currentLevel)?.UpgradeValue ?? double.PositiveInfinity;

    public int? GetPrice(int currentLevel) => levelData.ElementAtOrDefault(currentLevel)?.Price;

    /// <summary>Adds a level, or changes the value and price of an existing one.</summary>
    public void AddLevelData(int level, BadgeLevelData data)
    {
        if (level >= levelData.Count)
            levelData.Add(data);
        else
            levelData[level] = levelData[level] with { UpgradeValue = data.UpgradeValue, Price = data.Price };
    }

    /// <summary>Reads values and prices, keyed by level. Missing ones become 0.</summary>
    public void FromJson(JSONNode node)
    {
        foreach (var name in node.Names)
            if (int.TryParse(name, out var level) && level >= 0)
                AddLevelData(level, new BadgeLevelData().ApplyJson(node[name]));
    }
}
