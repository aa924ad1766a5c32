using Tarrowind.GameCore.Backend.Players;

namespace Tarrowind.GameServer;

/// <summary>The server's reply to an update of the player.</summary>
public sealed record UpdatePlayerData(double Score, string RecalcId)
{
    public UpdatePlayerData(JSONNode response)
        : this(response["score"].AsDouble(), response["recalc_id"].TextOr(""))
    {
    }
}

/// <summary>The reply to a command that only reports success.</summary>
public sealed record NetworkSuccessAnswer(bool success)
{
    public static NetworkSuccessAnswer Success { get; } = new(true);

    public static NetworkSuccessAnswer NotSuccess { get; } = new(false);

    public static NetworkSuccessAnswer From(JSONNode flag) => flag.AsBool() ? Success : NotSuccess;
}

/// <summary>A page of the players' leaderboard. An empty page marks the end.</summary>
public sealed class UserTopResponse(JSONNode response)
{
    /// <summary>The local player's row, included on every page.</summary>
    public UserTopInfo LocalUserInfo { get; } = new(response["player_stat"]);

    public List<UserTopInfo> PlayersList { get; } = [.. response["top"].Select(static row => new UserTopInfo(row))];

    public sealed class UserTopInfo(JSONNode row)
    {
        public string PlayerId { get; } = row["player_id"].TextOr("");

        /// <summary>From 1; 0 for an unranked player.</summary>
        public long Place { get; } = row["place"].AsLong();

        public double Score { get; } = row["score"].AsDouble();
    }
}

public sealed record LeagueBoundaries(int LeagueType, int StartBound, int EndBound);

public sealed class LeagueResponse(JSONNode response, PlayersManager players)
{
    public IReadOnlyList<ServerPlayer> PlayersList { get; } = [.. response["players"].Select(players.CreateServerPlayer)];

    public long LeagueNum { get; } = response["league_num"].AsLong();

    public int LeagueType { get; } = response["league_type"].AsInt();

    /// <summary>Unix time.</summary>
    public long NextRecalcTime { get; } = response["next_recalc_time"].AsLong();

    public IReadOnlyList<int> FlagsDelta { get; } = [.. response["flags_delta"].Select(static delta => delta.AsInt())];

    public IReadOnlyList<LeagueBoundaries> LeagueBoundaries { get; } =
    [
        .. response["leagues_boundaries"].Select(static bounds =>
            new LeagueBoundaries(bounds["type"].AsInt(), bounds["start_bound"].AsInt(), bounds["end_bound"].AsInt())),
    ];
}
