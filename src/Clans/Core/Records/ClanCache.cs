namespace Tarrowind.Clans.Model;

/// <summary>
/// One record for each clan, shared by all who show it. The state has a record of its own for the player's clan.
/// </summary>
/// <param name="load">Fills a record from the server.</param>
/// <param name="now">Trusted time.</param>
public sealed class ClanCache(Func<Clan, Task<Reply<Clan>>> load, Func<long> now)
{
    private readonly Dictionary<string, Clan> cachedClans = [];

    /// <summary>Whatever there is, stale or empty.</summary>
    public Clan GetClan(string clanId) => cachedClans.GetValueOrDefault(clanId) ?? (cachedClans[clanId] = new Clan(clanId));

    public void ValidateClan(Clan? clan) => clan?.Apply(now());

    /// <summary>A fresh clan is answered without waiting, unless it is forced.</summary>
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
