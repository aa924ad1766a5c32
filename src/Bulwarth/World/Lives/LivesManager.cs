namespace Tarrowind.Bulwarth.World.Lives;

/// <summary>Takes a heart for a lost battle, and restores hearts over time.</summary>
/// <param name="totalTime">Seconds since the first launch, by the trusted clock.</param>
public sealed class LivesManager(
    LivesState state, GameConfiguration config, ISaveProvider saveProvider, Func<long> totalTime) : ISaveable
{
    private bool initialized;

    public LivesState State => state;

    public bool CanFight => IsImmortal() || state.Hearts > 0;

    /// <summary>
    /// Whether losing or giving up a battle now costs a heart. It doesn't while lives are unlimited, or before the first visit to
    /// the city.
    /// </summary>
    public bool DefeatCostsLife => !IsImmortal() && state.Hearts > 0;

    /// <summary>False while the ads that give a heart are used up.</summary>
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

    /// <summary>Call when the player enters the city. Hearts don't grow back before the first call.</summary>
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

    /// <summary>Call every frame. Each call restores one heart at most, even after a long absence.</summary>
    public void Tick()
    {
        if (!initialized)
            return;

        var now = totalTime();
        if (now >= state.AdWatchTime + config.data.hearts.adsWatchCooldown)
            state.AdsWatchCount = 0;
        if (now < state.NextHeartAvailTime || state.Hearts >= state.MaxHearts)
            return;

        // Counts from when this heart was due, not from when the player came back.
        if (++state.Hearts < state.MaxHearts)
            state.NextHeartAvailTime += state.HeartsCooldown;
    }

    /// <summary>Takes a heart for a defeat, but only if <see cref="DefeatCostsLife"/> is true.</summary>
    public void Decrement()
    {
        if (!DefeatCostsLife)
            return;
        if (state.Hearts == state.MaxHearts)
            state.NextHeartAvailTime = totalTime() + state.HeartsCooldown;
        state.Hearts--;
        state.LosedLivesCount++;
    }

    /// <summary>Adds a heart that the player has bought or watched an ad for, and saves at once.</summary>
    public void AddHeart()
    {
        state.Hearts++;
        Save();
    }

    /// <summary>Counts an ad watched for a heart.</summary>
    public void CountAd()
    {
        state.AdWatchTime = totalTime();
        state.AdsWatchCount++;
    }

    /// <summary>Adds this many seconds of unlimited lives to those remaining.</summary>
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
