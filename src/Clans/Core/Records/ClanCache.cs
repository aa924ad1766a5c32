namespace Tarrowind.Clans.Model;

/// <summary>One shared record for each clan. <see cref="IState"/> has a separate record of the player's own clan.</summary>
/// <param name="load">Fills a record from the server.</param>
/// <param name="now">Trusted time.</param>
public sealed class ClanCache(Func<Clan, Task<Reply<Clan>>> load, Func<long> now)
{
    private readonly Dictionary<string, Clan> cachedClans = [];

    /// <summary>The cached record, even if stale or still empty.</summary>
    public Clan GetClan(string clanId) => cachedClans.GetValueOrDefault(clanId) ?? (cachedClans[clanId] = new Clan(clanId));

    public void ValidateClan(Clan? clan) => clan?.Apply(now());

    /// <summary>Loads the clan, unless the cached record is fresh and reloading isn't forced.</summary>
    public async Task<Reply<Clan>> LoadClanAsync(string? clanId, bool force = false)
    {
        if (string.IsNullOrEmpty(clanId))
            return new Failure(-1, "Incorrect ClanId");
        var clan = GetClan(clanId);
        if (!force && clan.IsValid(now()))
            return clan;

        var reply = await load(clan);
        ValidateClan(reply.Value);
        return reply;
    }
}
