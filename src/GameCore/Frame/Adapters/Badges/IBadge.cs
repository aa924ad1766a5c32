namespace Tarrowind.GameCore.Adapters;

/// <summary>How a badge is obtained.</summary>
public enum BadgeType
{
    Hided = 0,
    ByAchieve = 1,
    ByBuy = 2,
}

/// <summary>The progress of a player or a clan with one badge.</summary>
public interface IBadge
{
    string Id { get; }

    /// <summary>How the badge's last level was obtained.</summary>
    BadgeType Type { get; set; }

    int Level { get; set; }

    double CurrentProgressValue { get; set; }

    bool Achieved { get; }
}
