using Tarrowind.GameCore.Backend.Players;
using Tarrowind.GameServer;

namespace Tarrowind.GameCore.Features.Leagues;

/// <summary>The state of the leagues, a feature that this game doesn't use. Only rewards and the activation are saved.</summary>
public sealed class State
{
    public long LeagueNumber { get; set; }

    public int LeagueType { get; set; }

    public PLong OldRewardTime { get; set; }

    public PLong RewardTime { get; set; }

    public int RewardTakenCount { get; set; }

    public List<ServerPlayer> PlayersList { get; } = [];

    public bool IsLeaguesActivated { get; set; }

    public List<int> FlagsDelta { get; } = [];

    public List<LeagueBoundaries> LeagueBoundaries { get; } = [];

    public long LastUpdateTime { get; set; }

    public JSONNode ToJson() => JSONNode.Of(
        ("rwrdTk", RewardTakenCount), ("orwdTm", OldRewardTime.ToString()), ("rwrdTm", RewardTime.ToString()),
        ("ileagact", IsLeaguesActivated));

    public void FromJson(JSONNode json)
    {
        if (!json.IsObject)
            return;
        RewardTakenCount = json["rwrdTk"].AsInt();
        OldRewardTime = PLong.Parse(json["orwdTm"].Text);
        RewardTime = PLong.Parse(json["rwrdTm"].Text);
        IsLeaguesActivated = json["ileagact"].AsBool();
    }
}

/// <summary>The parameters of the leagues. Times are seconds.</summary>
public sealed class LeagueData(JSONNode json)
{
    public bool Enabled { get; } = json["enabled"].AsBool();

    public long InvalidateInterval { get; } = json["invalidate_interval"].AsLong();

    public long FirstRewardDelay { get; } = json["first_reward_delay"].AsLong();

    public long OngoingRewardDelay { get; } = json["ongoing_reward_delay"].AsLong();

    public int PlayerCountInLeague { get; } = json["league_player_count"].AsInt();

    /// <summary>Made-up players for a league with too few real ones. Null without parameters.</summary>
    public IReadOnlyList<ServerPlayer>? FakePlayers { get; } =
        json.IsAbsent() ? null : [.. json["league_fake_players"].Select(Read)];

    private static ServerPlayer Read(JSONNode node)
    {
        var player = new ServerPlayer();
        player.Read(node);
        return player;
    }
}
