namespace Tarrowind.Clans.Model.PlayerProfiles;

/// <summary>One shared profile for each player. Fresh ones aren't loaded again.</summary>
public sealed class PlayerProfileCache(IGameAdapter game, ClanServices services)
{
    private readonly Dictionary<string, PlayerProfile> cachedProfiles = [];

    public LocalPlayerProfile LocalPlayer { get; } = new(game);

    public bool IsLocalPlayer(string? playerId) => playerId == LocalPlayer.Id;

    /// <summary>The cached profile, even if stale or still empty. Loading the player updates the same object.</summary>
    public IPlayerProfile GetCachedPlayer(string playerId) => IsLocalPlayer(playerId) ? LocalPlayer : Entry(playerId);

    /// <summary>Returns an empty profile for a player whom the game server doesn't know.</summary>
    public async Task<Reply<IPlayerProfile>> GetPlayerAsync(string? playerId) => string.IsNullOrEmpty(playerId)
        ? new Failure(-1, "Incorrect PlayerId")
        : (await LoadPlayersAsync([playerId])).Select(_ => GetCachedPlayer(playerId));

    /// <summary>Loads all profiles that aren't fresh, in one request.</summary>
    public async Task<Reply<Null>> LoadPlayersAsync(IEnumerable<string> playerIds)
    {
        var now = services.Now();
        var stale = playerIds.Distinct().Where(id => id != "" && !IsLocalPlayer(id) && !Entry(id).IsValid(now)).ToList();
        if (stale.Count == 0)
            return Null.Value;

        var reply = await services.GameServer.GetPlayersByIds(stale);
        foreach (var record in reply.Value ?? [])
            Entry(record.Id).Apply(record, services.Now());
        return reply.Select(static _ => Null.Value);
    }

    public Task<Reply<Null>> LoadPlayersAsync(IEnumerable<ClanUser> users) =>
        LoadPlayersAsync(users.Select(static user => user.Id));

    public async Task<Reply<Null>> LoadPlayersForClanAsync(Clan? clan, bool onlyClanMembers) => clan == null
        ? new Failure(-1, "Clan is null")
        : await LoadPlayersAsync(clan.Users.Where(user => !onlyClanMembers || user.Role.IsClanMember()));

    /// <summary>The local player's profile as the game server has it. Not cached.</summary>
    public async Task<Reply<IPlayerProfile>> GetCurrentServerPlayerAsync()
    {
        var profile = new PlayerProfile(LocalPlayer.Id);
        var reply = await services.GameServer.GetPlayersByIds([profile.Id]);
        profile.Apply(reply.Value?.FirstOrDefault(), services.Now());
        return reply.Select<IPlayerProfile>(_ => profile);
    }

    private PlayerProfile Entry(string playerId) =>
        cachedProfiles.GetValueOrDefault(playerId) ?? (cachedProfiles[playerId] = new PlayerProfile(playerId));
}
