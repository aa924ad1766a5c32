using Tarrowind.GameServer;

namespace Tarrowind.Clans;

// Rankings of clans and players, and the search for clans. Pages count from 1; an empty one marks the end.
public sealed partial class ClanCore
{
    public Task<Reply<TopResponse>> GetWorldTop(int page) => Connection.GetWorldTop(state.Clan?.Id, page);

    public Task<Reply<TopResponse>> GetLocalTop(int page, string? country) =>
        Connection.GetLocalTop(state.Clan?.Id, ValidateHelper.ValidateCountry(country), page);

    public Task<Reply<TopResponse>> GetNewbiesTop(int page) => Connection.GetNewbiesTop(state.Clan?.Id, page);

    public Task<Reply<TopResponse>> GetRecommendedClans() => Connection.GetRecommendedClans(
        PlayerId, state.Clan?.Id, ValidateHelper.ValidateCountry(state.Game.Country), state.Game.Score);

    public Task<Reply<List<Clan>>> SearchClan(ClanSearch search, int page) =>
        Connection.SearchClan(search, state.Game.Score, page);

    public Task<Reply<PlayersClanDataUnion>> GetClanShortDataByPlayerIds(
        IReadOnlyCollection<string> playerIds, PlayersClanDataUnion? dataUnion = null) =>
        Connection.GetClansByPlayersIds(playerIds, dataUnion ?? new PlayersClanDataUnion());

    /// <param name="page">From 1.</param>
    /// <param name="timeType">One of <see cref="TopPeriods"/>.</param>
    /// <param name="country">Null for the world.</param>
    public async Task<Reply<TimeTopResponse>> GetTimeTop(int page, string timeType, string? country)
    {
        var reply = await Connection.GetTimeTop(state.Clan?.Id, timeType, country, page);
        return reply.Value is { } top && !await top.LoadClans(GetClan) ? Failure.Unknown : reply;
    }

    /// <summary>Also loads the players' profiles into the cache. Fails if they can't be loaded.</summary>
    public async Task<Reply<UserTopResponse>> GetUsersTop(int page, string timeType, string? country)
    {
        var reply = await Services.GameServer.GetUsersTop(PlayerId, state.Game.PlayerKey, page, timeType, country);
        if (reply.Value?.PlayersList is not { } rows)
            return reply;
        var profiles = await state.ProfileCache.LoadPlayersAsync(rows.Select(static row => row.PlayerId));
        return profiles.Failure is { } failure ? failure : reply;
    }
}
