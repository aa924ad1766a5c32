namespace Tarrowind.Bulwarth.World.Lives;

/// <summary>Takes a heart for a lost battle and lets it grow again.</summary>
/// <param name="totalTime">Seconds lived since the first launch.</param>
public sealed class LivesManager(
    LivesState state, GameConfiguration config, ISaveProvider saveProvider, Func<long> totalTime) : ISaveable
{
    private bool initialized;

    public LivesState State => state;

    public bool CanFight => IsImmortal() || state.Hearts > 0;

    /// <summary>
    /// A battle that is lost or given up now takes a heart. It is free while lives are unlimited, and before the first visit to
    /// the city.
    /// </summary>
    public bool DefeatCostsLife => !IsImmortal() && state.Hearts > 0;

    /// <summary>The advertisements that buy a heart are not used up for now.</summary>
    public bool CanWatchAd => state.AdsWatchCount < config.data.hearts.adsWatchCount;

    public long SecondsToNextHeart => Math.Max(0, state.NextHeartAvailTime - totalTime());

    public void Initialize()
    {
        saveProvider.AddSaveable(this);
        var data = saveProvider.GetSaveDataByKey("lives")?.Data ?? JSONNode.Object();
        state.Hearts = data["hearts"].GetIntOrDefault(-1);
        state.NextHeartAvailTime = data["nxt_hrt_avl"].AsLong();
        state.ImmortalEndsTime = data["immortal_end"].AsLong();
        state.AdWatchTime = data["ad_watch_time"].AsLong();
        state.AdsWatchCount = data["ads_watch_count"].AsInt();
    }

    /// <summary>Whenever the player comes to the city. Hearts do not grow before the first visit.</summary>
    public void Init(int maxAmount, long cooldown)
    {
        initialized = true;
        state.MaxHearts = maxAmount;
        state.HeartsCooldown = cooldown;
        state.LosedLivesCount = 0;
        if (state.Hearts < 0)
            state.Hearts = maxAmount;
    }

    public bool IsImmortal() => totalTime() < state.ImmortalEndsTime;

    /// <summary>Once a frame. After a long absence the missing hearts come one by one.</summary>
    public void Tick()
    {
        if (!initialized)
            return;

        var now = totalTime();
        if (now >= state.AdWatchTime + config.data.hearts.adsWatchCooldown)
            state.AdsWatchCount = 0;
        if (now < state.NextHeartAvailTime || state.Hearts >= state.MaxHearts)
            return;

        // The next heart grows from when this one was due, not from when the player came back.
        if (++state.Hearts < state.MaxHearts)
            state.NextHeartAvailTime += state.HeartsCooldown;
    }

    /// <summary>Takes what a defeat costs.</summary>
    public void Decrement()
    {
        if (!DefeatCostsLife)
            return;
        if (state.Hearts == state.MaxHearts)
            state.NextHeartAvailTime = totalTime() + state.HeartsCooldown;
        state.Hearts--;
        state.LosedLivesCount++;
    }

    /// <summary>One that the player has paid for, so it is saved at once.</summary>
    public void AddHeart()
    {
        state.Hearts++;
        Save();
    }

    /// <summary>The player has watched an advertisement for a heart.</summary>
    public void CountAd() => (state.AdWatchTime, state.AdsWatchCount) = (totalTime(), state.AdsWatchCount + 1);

    /// <summary>Seconds; added to what is left of an earlier grant.</summary>
    public void EnableImmortality(long time) => state.ImmortalEndsTime = Math.Max(state.ImmortalEndsTime, totalTime()) + time;

    public void Save() => saveProvider.Save(SavePriority.Default);

    public SaveData ToSaveData()
    {
        var data = JSONNode.Object();
        data["hearts"] = state.Hearts;
        data["nxt_hrt_avl"] = state.NextHeartAvailTime;
        data["immortal_end"] = state.ImmortalEndsTime;
        data["ad_watch_time"] = state.AdWatchTime;
        data["ads_watch_count"] = state.AdsWatchCount;
        return new SaveData("lives", data);
    }
}
