/*
 * Offers one read-only view of a player, whether the data comes from the running game or from a
 * loaded record. LocalPlayerProfile stores no values: its properties ask the game adapter on every
 * read, so there is nothing to load or refresh, and two reads may differ.
 */
namespace Tarrowind.Clans.Model.PlayerProfiles;

/// <summary>A player's public profile.</summary>
public interface IPlayerProfile
{
    string Id { get; }

    bool IsLocal { get; }

    /// <summary>Empty if unknown.</summary>
    string Nickname { get; }

    /// <summary>Unix time; 0 or -1 if unknown.</summary>
    long RegisterDate { get; }

    double Score { get; }

    double WeeklyScore { get; }

    string? Country { get; }

    long League { get; }

    Icon Icon { get; }

    bool HasSubscription { get; }

    string? SubscriptionId { get; }

    long Spheres { get; }

    long WeeklySpheres { get; }

    string? ClanJoinToken { get; }

    ActiveBadge? ActiveBadge { get; }

    IEnumerable<PlayerBadge>? UnlockedBadges { get; }
}

/// <summary>The local player's profile, read directly from the game.</summary>
public sealed class LocalPlayerProfile(IGameAdapter game) : IPlayerProfile
{
    public string Id => game.PlayerId;

    public bool IsLocal => true;

    /// <summary>
    /// The adapter may have no nickname; the empty text keeps the interface's rule that an unknown
    /// one is never null.
    /// </summary>
    public string Nickname => game.Nickname ?? "";

    public long RegisterDate => game.StartGameDate;

    public double Score => game.Score;

    public double WeeklyScore => game.WeeklyScore;

    public string? Country => game.Country;

    public long League => game.League;

    /// <summary>
    /// Converted anew on each read, so a changed game icon shows up without any notification.
    /// </summary>
    public Icon Icon => Icon.OfPlayer(game.Icon);

    public bool HasSubscription => game.HasSubscription;

    public string? SubscriptionId => game.SubscriptionId;

    public long Spheres => game.Spheres;

    public long WeeklySpheres => game.WeeklySpheres;

    public string? ClanJoinToken => game.ClanJoinToken;

    public ActiveBadge? ActiveBadge => game.ActiveBadge;

    public IEnumerable<PlayerBadge>? UnlockedBadges => game.UnlockedBadges;
}
