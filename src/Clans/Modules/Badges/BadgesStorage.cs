namespace Tarrowind.Clans.Model.Badges;

/// <summary>The badges of the player or of their clan, as screens read them.</summary>
public interface IBadgesStorage<out T> where T : IBadge
{
    event Block? OnBadgesUpdate;

    /// <summary>Whether the player may wear a badge beside their name. Only subscribers may.</summary>
    bool CanSetActiveBadge { get; }

    IBadgeDataContainer BadgeDataContainer { get; }

    /// <summary>All badges, in the order in which they are shown.</summary>
    IReadOnlyList<IGameBadge> GameBadges { get; }

    /// <summary>The badges that the owner has, or has made progress in.</summary>
    IReadOnlyList<T> BadgeList { get; }

    IGameBadge? FindGameBadgeById(string? id);

    T? FindBadgeById(string? id);

    /// <summary>Describes what the level requires; empty for an unknown badge.</summary>
    Phrase GetLocalizedDescription(string id, BadgeOffsetType levelOffset, int badgeLevel);

    void UpdateBadges();
}

public abstract class BadgesStorage<T>(ClanCore core) : ClanModule, IBadgesStorage<T> where T : class, IBadge
{
    protected const string ListKey = "badges_list";

    private readonly List<IGameBadge> gameBadges = [];
    private readonly CoreBadgeDataContainer container = new();

    public event Block? OnBadgesUpdate;

    public bool CanSetActiveBadge => Core.State.Game.HasSubscription;

    public IBadgeDataContainer BadgeDataContainer => container;

    public IReadOnlyList<IGameBadge> GameBadges => gameBadges;

    public abstract IReadOnlyList<T> BadgeList { get; }

    protected ClanCore Core => core;

    public IGameBadge? FindGameBadgeById(string? id) => gameBadges.Find(badge => badge.Id == id);

    public T? FindBadgeById(string? id) => BadgeList.FirstOrDefault(badge => badge.Id == id);

    public Phrase GetLocalizedDescription(string id, BadgeOffsetType levelOffset, int badgeLevel)
    {
        if (FindGameBadgeById(id) is not { } badge)
            return default;
        var index = Math.Max(0, badgeLevel + (int)levelOffset);
        var value = badge.GetUpgradeValue(index);
        return Phrase.Of(container.GetDescriptionKey(id)!, container.GetValueUnitKey(id, index) is { Length: > 0 } unit
            ? Phrase.Of(unit, (long)value)
            : (object)value);
    }

    public virtual void UpdateBadges() => OnBadgesUpdate.SafeInvoke();

    protected static IEnumerable<(string Id, int Level)> ReadLevels(JSONNode data) =>
        data[ListKey].Select(static entry => (entry["id"].TextOr(""), entry["level"].AsInt()));

    protected static JSONNode WithLevels(JSONNode data, IEnumerable<(string Id, int Level)> levels)
    {
        var list = JSONNode.Array(levels.Select(static entry => JSONNode.Of(("id", entry.Id), ("level", entry.Level))));
        if (list.Count > 0)
            data[ListKey] = list;
        return data;
    }

    protected void AddSet(IBadgeConfig? set)
    {
        if (set == null)
            return;
        gameBadges.AddRange(set.BadgesConfig.Select(static definition => definition.AsGameBadge));
        container.AddConfig(set);
    }
}
