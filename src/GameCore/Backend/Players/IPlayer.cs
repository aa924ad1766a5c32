namespace Tarrowind.GameCore.Backend.Players;

/// <summary>A player's public data. Unknown texts are empty or null.</summary>
public interface IPlayer
{
    string Id { get; }

    string Nick { get; }

    /// <summary>Two letters.</summary>
    string Country { get; }

    /// <summary>The player's picture as JSON, in the clans' format.</summary>
    string Icon { get; }

    double Score { get; }

    long League { get; }

    int LeaguePlace { get; }

    /// <summary>Unix time.</summary>
    long RegisterDate { get; }

    double WeeklyScore { get; }

    bool HasSubscription { get; }

    string? SubscriptionId { get; }

    long Spheres { get; }

    long WeeklySpheres { get; }

    string? ClanJoinToken { get; }

    ActiveBadge? ActiveBadge { get; }

    IEnumerable<PlayerBadge> UnlockedBadges { get; }
}
