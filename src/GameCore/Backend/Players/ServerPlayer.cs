/*
 * Holds one player's public record as plain settable values, with defaults that stand until a
 * reply is read. Read fills the identity, league, registration and score fields; other code sets
 * the rest. It is virtual, so that a subclass can read more.
 */
namespace Tarrowind.GameCore.Backend.Players;

/// <summary>Any player, as the game server describes them.</summary>
public class ServerPlayer : IPlayer
{
    public string Id { get; set; } = "";

    public string Nick { get; set; } = "";

    public string Country { get; set; } = "";

    public string Icon { get; set; } = "";

    public double Score { get; set; }

    public long League { get; set; }

    public int LeaguePlace { get; set; }

    public long RegisterDate { get; set; }

    public double WeeklyScore { get; set; }

    /// <summary>
    /// Follows SubscriptionId, so it cannot be set by itself; null and empty both mean no
    /// subscription.
    /// </summary>
    public bool HasSubscription => !string.IsNullOrEmpty(SubscriptionId);

    public string? SubscriptionId { get; set; }

    public long Spheres { get; set; }

    public long WeeklySpheres { get; set; }

    public string? ClanJoinToken { get; set; }

    public ActiveBadge? ActiveBadge { get; set; }

    public IEnumerable<PlayerBadge> UnlockedBadges { get; set; } = [];

    /// <summary>Updates this record from the server's data. Missing fields stay as they were.</summary>
    public virtual void Read(JSONNode player)
    {
        // Each current value is passed as its own fallback, so a reply with only a score leaves
        // the nick alone.
        Id = player["player_id"].GetStringOrDefault(Id)!;
        Nick = player["nick"].GetStringOrDefault(Nick)!;
        Country = player["country"].GetStringOrDefault(Country)!;
        Icon = player["icon"].GetStringOrDefault(Icon)!;
        League = player["league"].GetLongOrDefault(League);
        RegisterDate = player["time"].GetLongOrDefault(RegisterDate);
        Score = player["score"].GetDoubleOrDefault(Score);
    }
}
