namespace Tarrowind.GameCore.Backend;

/// <summary>
/// The clocks that the game lives by, in whole seconds. They follow the machine's uptime: setting its date moves none of them
/// but <see cref="ActualTime"/>, and they go on while the game is paused.
/// </summary>
/// <param name="appEvents">Tell when the player comes back.</param>
/// <param name="frames">Know the machine's uptime.</param>
/// <param name="date">The machine's own.</param>
public sealed class ChronometerFeature(IAppEvents appEvents, FrameClock frames, TimeProvider date)
    : Feature(FeatureDependencyType.Chronometer, "Chronometer Feature"), IAppResumeListener, ICoreSaveable
{
    /// <summary>What the clocks showed at the uptime <see cref="countedAt"/>.</summary>
    private PLong total, session, earlierSessions;
    private long countedAt, resumedAt;

    /// <summary>A server has confirmed the time.</summary>
    public bool IsValid => false;

    /// <summary>The game may be played and saved without that.</summary>
    public bool IsOffline => true;

    /// <summary>Unix time. While no server has confirmed it, that of the machine.</summary>
    public long ActualTime => date.GetUtcNow().ToUnixTimeSeconds();

    /// <summary>Since the first launch, with all the time between sessions that the machine knows of.</summary>
    public long TotalTime => total + SinceCounted;

    public long SessionTime => session + SinceCounted;

    /// <summary>Of all sessions together.</summary>
    public long OnlineTime => earlierSessions + SessionTime;

    public long AfterResumeTime => Uptime - resumedAt;

    /// <summary>The confirmed Unix time of the last save; 0 when nobody confirmed it.</summary>
    public long LastSaveTime => 0;

    /// <summary>Pauses and returns reach the clocks before everybody who reads them.</summary>
    public int Priority => -10;

    public string SaveKey => "chrnmtr";

    private long Uptime => (long)frames.Uptime;

    private long SinceCounted => Uptime - countedAt;

    public void ResetSessionTime()
    {
        earlierSessions = OnlineTime;
        session = -SinceCounted;
    }

    /// <summary>Lets the player in. One who has been offline for too long will have to wait here for a confirmed time.</summary>
    public void CheckOffline(Block? onSuccess) => onSuccess.SafeInvoke();

    public void OnAppResumed() => resumedAt = Uptime;

    public JSONNode GenerateSaveData()
    {
        var data = JSONNode.Object();
        data["ldsnsnntn"] = earlierSessions.ToString();
        data["ssntm"] = new PLong(SessionTime).ToString();
        // The confirmed time of this save, and since when the time has been without confirmation: neither is known.
        data["ltsvtm"] = "NULL";
        data["ltsvtmsss"] = new PLong(Uptime).ToString();
        data["tt"] = new PLong(TotalTime).ToString();
        data["stofft"] = -1;
        return data;
    }

    public void PrepareFromSave(JSONNode saveData)
    {
        if (saveData == null)
            return;
        var savedAt = PLong.Parse(saveData["ltsvtmsss"].Text);
        total = PLong.Parse(saveData["tt"].Text) + Between(savedAt, Uptime);
        session = PLong.Parse(saveData["ssntm"].Text);
        earlierSessions = PLong.Parse(saveData["ldsnsnntn"].Text);
        countedAt = Uptime;
    }

    public void SaveNotFound() { }

    protected override void InitProcess(
        FeaturesInitOptions initOptions, IFeatureStorage featureStorage, Block? onSuccess, FailBlock? onFail)
    {
        countedAt = resumedAt = Uptime;
        appEvents.AddAppResumeListener(this);
        Initialized();
        onSuccess.SafeInvoke();
    }

    /// <summary>A machine that has run for a shorter time than at the save was started anew since then.</summary>
    private static long Between(long savedAt, long now) => savedAt == 0 ? 0 : now >= savedAt ? now - savedAt : now;
}

public static class ChronometerFeatureExtensions
{
    public static ChronometerFeature Chronometer(this IFeatureStorage storage) => storage.GetFeature<ChronometerFeature>()!;
}
