/*
 * Holds the game server's record of one player and answers with defaults until Apply has accepted
 * one. Apply replaces the record, the icon and the time of loading together, and
 * PlayerProfileCache uses IsValid to decide whether to load the player again.
 */
using Tarrowind.GameCore.Backend.Players;

namespace Tarrowind.Clans.Model.PlayerProfiles;

/// <summary>A player's profile as last loaded from the game server. It stays readable when stale.</summary>
public sealed class PlayerProfile(string playerId) : IPlayerProfile
{
    /// <summary>Seconds for which a loaded profile counts as fresh.</summary>
    public const long ValidTime = 600;

    private readonly Freshness freshness = new(ValidTime);
    private IPlayer? gamePlayer;

    public string Id => playerId;

    public bool IsLocal => false;

    public string Nickname => gamePlayer?.Nick ?? "";

    public long RegisterDate => gamePlayer?.RegisterDate ?? -1;

    public double Score => gamePlayer?.Score ?? 0;

    public double WeeklyScore => gamePlayer?.WeeklyScore ?? 0;

    public string? Country => gamePlayer?.Country;

    public long League => gamePlayer?.League ?? 0;

    /// <summary>
    /// Converted once in Apply, unlike the other values, which are read through the record.
    /// </summary>
    public Icon Icon { get; private set; } = PredefinedIcon.DefaultIcon;

    public bool HasSubscription => gamePlayer?.HasSubscription ?? false;

    public string? SubscriptionId => gamePlayer?.SubscriptionId;

    public long Spheres => gamePlayer?.Spheres ?? 0;

    public long WeeklySpheres => gamePlayer?.WeeklySpheres ?? 0;

    public string? ClanJoinToken => gamePlayer?.ClanJoinToken;

    public ActiveBadge? ActiveBadge => gamePlayer?.ActiveBadge;

    public IEnumerable<PlayerBadge>? UnlockedBadges => gamePlayer?.UnlockedBadges;

    public bool IsValid(long actualTime) => freshness.IsValid(actualTime);

    /// <summary>Ignores the record of another player.</summary>
    public void Apply(IPlayer? record, long currentTime)
    {
        // A null record is ignored too, since its id compares as null. The old data and freshness
        // then stay, so a stale player remains due for loading.
        if (record?.Id != Id)
            return;
        gamePlayer = record;
        Icon = Icon.OfPlayer(record.Icon);
        freshness.Renew(currentTime);
    }
}
