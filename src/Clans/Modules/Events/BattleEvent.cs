using System.Globalization;

namespace Tarrowind.Clans.Events.ClanBattle;

/// <summary>The clan's battles: the start of the next one, the standings of the current one, and its rewards.</summary>
public sealed class BattleEvent(ClanCore core, BattleEvent.Defaults defaults) : ClanEvent
{
    /// <summary>Seconds for which a loaded battle counts as fresh.</summary>
    private const long ValidTime = 120;

    private const string RewardKey = "rwrd_id", TopRewardKey = "rwrd_top_key", AnalyticsKey = "lst_top_anltcs_key",
        PlayerKey = "plr";

    private long battleId, lastSynchronizationTime;
    private PLong lastTakenRewardBattleId, lastTakenTopRewardId, lastTopPositionIdInAnalytics;
    private bool needNotify;
    private Task loading = Task.CompletedTask;

    /// <summary>Id of the player whose rewards are saved. On another server, players and battles have other ids.</summary>
    private string playerId = "";

    /// <summary>Raised even if synchronising failed, and also after a claim of the top reward.</summary>
    public event Block? OnSynchronizeFinished;

    public override EventType EventType => EventType.Battle;

    public Battle? Battle { get; private set; }

    /// <summary>Unix time; -1 for none.</summary>
    public long NextBattleTime { get; private set; } = -1;

    /// <summary>The clan is in a battle now, with or without the player.</summary>
    public bool HaveBattle { get; private set; }

    /// <summary>The best players of all clans in the battle.</summary>
    public IReadOnlyList<ClanUser> LeaderTop { get; private set; } = [];

    public bool IsSynchronizeSuccess { get; private set; } = true;

    public bool IsTopRewardTakeOnProcess { get; private set; }

    public override bool EventInProccess
    {
        get
        {
            var now = core.Now;
            if (Battle is { } battle
                && (battle.IsOnProcess(now) || now > battle.EndDate && (!IsBattleRewardTaken(battle.id) || CanTakeTopReward())))
                return true;
            return IsNextBattleNear && (NextBattleTime > now || !HaveBattle);
        }
    }

    /// <summary>The next battle's countdown has begun. Stays true until the server announces another battle.</summary>
    public bool IsNextBattleNear => NextBattleTime >= 0 && NextBattleTime - core.Now <= defaults.timeToAlert;

    private bool IsOver => Battle != null && core.Now >= Battle.EndDate;

    public void UpdateBattleData(long id, long nextBattleTime, bool haveBattle)
    {
        if (playerId != core.State.Game.PlayerId)
        {
            if (playerId.Length > 0)
            {
                lastTakenRewardBattleId = 0;
                lastTakenTopRewardId = 0;
            }

            playerId = core.State.Game.PlayerId;
        }

        if ((battleId, NextBattleTime, HaveBattle) == (id, nextBattleTime, haveBattle) && Battle?.id == id)
            return;
        // If there is no battle, nothing else reports that a countdown has begun or ended.
        needNotify |= (NextBattleTime, HaveBattle) != (nextBattleTime, haveBattle);
        battleId = id;
        NextBattleTime = nextBattleTime;
        HaveBattle = haveBattle;
        if (Battle != null && Battle.id != id)
            StopEvent();
        SynchronizeBattle(force: true).Forget();
    }

    /// <summary>If the battle is already being loaded, waits for that instead.</summary>
    public async Task SynchronizeBattle(bool force)
    {
        if (!loading.IsCompleted)
        {
            await loading;
            return;
        }

        if (!force && core.Now < lastSynchronizationTime + ValidTime)
            return;
        loading = Load();
        await loading;
        if (needNotify)
        {
            needNotify = false;
            InvokeEventStateChanged();
        }

        OnSynchronizeFinished.SafeInvoke();
    }

    public override void ExecuteEvent() => SynchronizeBattle(force: false).Forget();

    public override void StopEvent()
    {
        Battle = null;
        base.StopEvent();
    }

    /// <summary>Battle ids only increase, so only the last rewarded one is stored.</summary>
    public bool IsBattleRewardTaken(long id) => lastTakenRewardBattleId.Value >= id;

    public bool IsTopRewardTaken(long id) => lastTakenTopRewardId.Value >= id;

    /// <returns>The player's rank in <see cref="LeaderTop"/>, from 1; -1 for none.</returns>
    public int TakeRewardPosition() => PlaceOf(LeaderTop, core.State.IsCurrentUser);

    public bool IsTopRewardPlace(int place) => place >= 1 && place <= defaults.numberOfPersonalPrizes;

    public bool IsPlayerOnTop() => IsTopRewardPlace(TakeRewardPosition());

    public bool CanTakeTopReward() => Battle != null && !IsTopRewardTaken(Battle.id) && IsPlayerOnTop();

    /// <summary>Claims the player's reward once the battle is over. If the server says no, it isn't claimed again.</summary>
    public async Task TakeTopReward()
    {
        if (IsTopRewardTakeOnProcess || !IsOver || !CanTakeTopReward())
            return;
        var place = TakeRewardPosition();
        var id = Battle!.id;
        IsTopRewardTakeOnProcess = true;
        var reply = await core.Connection.GrabBattleReward(core.State.Game.PlayerId, id);
        IsTopRewardTakeOnProcess = false;
        if (reply.Value is { } answer)
        {
            lastTakenTopRewardId = Math.Max(lastTakenTopRewardId.Value, id);
            if (answer.success)
                core.State.Game.GiveClanTopReward(place);
            core.Services.Save();
        }
        else
            Logger.Warning(nameof(BattleEvent), $"TakeTopReward: {reply.Code}; {reply.Message}");

        OnSynchronizeFinished.SafeInvoke();
    }

    /// <summary>Gives the reward for the clan's rank once the battle is over, without asking a server.</summary>
    public void TakeBattleReward()
    {
        if (!IsOver || IsBattleRewardTaken(Battle!.id))
            return;
        var place = PlaceOf(Battle.ClansData, clan => core.State.IsUserClan(clan.id));
        if (place < 1)
            return;

        lastTakenRewardBattleId = Battle.id;
        core.State.Game.GiveClanBattleReward(place);
        // Counts the battle here, as its reward is taken exactly once.
        var badges = core.State.PlayerBadgesStorage?.EventsBadges;
        badges?.IncrementEventsEnterProgress();
        if (place == 1)
            badges?.IncrementEventTopProgress();
        core.Services.Save();
        SynchronizeBattle(force: true).Forget();
    }

    public bool CanWeSendAnalytics() => lastTopPositionIdInAnalytics.Value < TakeRewardPosition();

    public void ReplaceLastTopPositionIdInAnalytics() => lastTopPositionIdInAnalytics = TakeRewardPosition();

    public JSONNode ToJson() => JSONNode.Of(
        (RewardKey, lastTakenRewardBattleId.ToString()), (TopRewardKey, lastTakenTopRewardId.ToString()),
        (AnalyticsKey, lastTopPositionIdInAnalytics.ToString()), (PlayerKey, playerId));

    public void FromJson(JSONNode json)
    {
        if (json.Count == 0)
            return;
        lastTakenRewardBattleId = Read(RewardKey);
        lastTakenTopRewardId = Read(TopRewardKey);
        lastTopPositionIdInAnalytics = Read(AnalyticsKey);
        playerId = json[PlayerKey].TextOr("");

        PLong Read(string key) => PLong.TryParse(json[key].Text, out var value) ? value : 0;
    }

    private static int PlaceOf<T>(IReadOnlyList<T> ranking, Func<T, bool> isOwn)
    {
        for (var i = 0; i < ranking.Count; i++)
            if (isOwn(ranking[i]))
                return i + 1;
        return -1;
    }

    private async Task Load()
    {
        // Repeats if the player has left their clan or got a new battle meanwhile.
        for (long? loaded = null; loaded != battleId;)
        {
            loaded = battleId;
            IsSynchronizeSuccess = await Load(battleId);
        }
    }

    private async Task<bool> Load(long id)
    {
        if (id <= 0)
        {
            LeaderTop = [];
            lastSynchronizationTime = core.Now;
            return true;
        }

        var askedAt = core.Now;
        if ((await core.Connection.GetBattleInfo(Battle ?? new Battle(id))).Value is not { } battle || id != battleId)
            return false;
        needNotify |= battle != Battle;
        Battle = battle;
        lastSynchronizationTime = core.Now;
        battle.FinalBattleDataWasLoaded |= askedAt >= battle.EndDate;

        if ((await core.Connection.GetBattleTopUsers(id)).Value is not { } users)
            return false;
        users.Sort(ClanUser.SortByBattleScore);
        LeaderTop = users;
        core.State.ProfileCache.LoadPlayersAsync(users).Forget();
        return true;
    }

    public sealed class Defaults(JSONNode json)
    {
        /// <summary>How many seconds before a battle its countdown appears.</summary>
        public readonly float timeToAlert = json["time_to_alert"].AsFloat();

        /// <summary>How many of the best players get a reward of their own.</summary>
        public readonly int numberOfPersonalPrizes = json["pers_prizes_count"].AsInt();

        public string GetAdditionalString(string key, string fallback) => json["additional_info"][key].TextOr(fallback);

        public float GetAdditionalFloat(string key, float fallback) =>
            float.TryParse(GetAdditionalString(key, ""), NumberStyles.Float, CultureInfo.InvariantCulture, out var value)
                ? value
                : fallback;
    }
}
