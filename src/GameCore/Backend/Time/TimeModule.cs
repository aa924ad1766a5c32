namespace Tarrowind.GameCore.Backend;

/// <summary>What happened to the confirmed time. The numbers are also the failure codes.</summary>
public enum ChronometerEventType
{
    InternalError = 0,

    /// <summary>The game was paused for too long.</summary>
    Invalidated = 1,
    Validated = 2,
    ServerNotAvailable = 3,
    ServerAnswerNotCorrect = 4,

    /// <summary>The time server failed, and the game may go on without it.</summary>
    ValidatedOffline = 5,
}

/// <summary>
/// The counters of the trusted clock, in whole seconds. They follow the machine's uptime, not the frames, so stalls count
/// too. Setting the machine's date only affects <see cref="ActualTime"/> and <see cref="ServerTime"/>, and only while they are
/// unconfirmed.
/// </summary>
/// <param name="frames">Provides the machine's uptime.</param>
/// <param name="date">The machine's clock.</param>
public sealed class TimeModule(TimeModuleParams parameters, FrameClock frames, TimeProvider date)
{
    private const string NotConfirmed = "NULL";
    private const long Never = -1;

    /// <summary>What the counters showed at the uptime <see cref="countedAt"/>.</summary>
    private PLong totalTime, sessionTime, oldSessionsOnlineTime;
    private long countedAt, resumedAt;

    /// <summary>Unix time minus uptime, as last confirmed by a server.</summary>
    private PLong? serverLead;
    private PLong lastSaveTime;

    /// <summary>The highest confirmed Unix time of any save. If the server's clock is set back, this stays ahead of it.</summary>
    private PLong latestSaveTime;

    /// <summary><see cref="TotalTime"/> at the last start with a confirmed time.</summary>
    private long startOfflineTime = Never;

    public bool IsValid { get; private set; }

    /// <summary>Unix time; by the machine's clock while no server has confirmed it.</summary>
    public long ActualTime => IsValid ? KnownTime : date.GetUtcNow().ToUnixTimeSeconds();

    /// <summary>The time on the servers' own clocks, for comparing with dates that come from a server.</summary>
    public long ServerTime => ActualTime - (IsValid ? parameters.ServerTimeDelay : 0);

    /// <summary>Time since the first launch, including the time between sessions as far as that is known.</summary>
    public long TotalTime => totalTime + SinceCounted;

    public long SessionTime => sessionTime + SinceCounted;

    /// <summary>The total length of all sessions.</summary>
    public long OnlineTime => oldSessionsOnlineTime + SessionTime;

    public long AfterResumeTime => TimeSinceSystemStartup - resumedAt;

    /// <summary>Unix time of the last save; 0 if no server had confirmed the time by then.</summary>
    public long LastSaveTime => lastSaveTime;

    public long TimeSinceSystemStartup => (long)frames.Uptime;

    /// <summary>
    /// Unix time by the last confirmation, even if that is no longer valid; 0 if there was none. Saves are dated with this.
    /// </summary>
    private long KnownTime => serverLead + TimeSinceSystemStartup ?? 0;

    private long SinceCounted => TimeSinceSystemStartup - countedAt;

    /// <summary>Starts the counters at 0.</summary>
    public void Start() => countedAt = resumedAt = TimeSinceSystemStartup;

    public void SetServerTime(long time)
    {
        serverLead = time + parameters.ServerTimeDelay - TimeSinceSystemStartup;
        IsValid = true;
    }

    public void Invalidate() => IsValid = false;

    /// <summary>Makes the counters ignore seconds that have just passed.</summary>
    public void Discount(long seconds) => countedAt += seconds;

    public void ResetAfterResumeTime() => resumedAt = TimeSinceSystemStartup;

    public void ResetSessionTime()
    {
        oldSessionsOnlineTime = OnlineTime;
        sessionTime = -SinceCounted;
    }

    /// <summary>Whether the player is still within the offline limit, which restarts when the time is confirmed.</summary>
    public bool CheckOffline()
    {
        if (IsValid)
            startOfflineTime = TotalTime;
        return startOfflineTime == Never || parameters.MaxOfflineTime == 0
            || TotalTime - startOfflineTime < parameters.MaxOfflineTime;
    }

    /// <summary>Returns the state of the clock for the save, and updates <see cref="LastSaveTime"/>.</summary>
    public JSONNode ToJson()
    {
        lastSaveTime = KnownTime;
        latestSaveTime = Math.Max(latestSaveTime, lastSaveTime);
        var data = JSONNode.Object();
        data["ldsnsnntn"] = oldSessionsOnlineTime.ToString();
        data["ssntm"] = new PLong(SessionTime).ToString();
        data["ltsvtm"] = serverLead != null ? lastSaveTime.ToString() : NotConfirmed;
        data["ltstsvtm"] = latestSaveTime.ToString();
        data["ltsvtmsss"] = new PLong(TimeSinceSystemStartup).ToString();
        data["tt"] = new PLong(TotalTime).ToString();
        data["stofft"] = startOfflineTime;
        return data;
    }

    public void FromJson(JSONNode node)
    {
        if (node.IsAbsent())
            return;
        // NotConfirmed isn't a number, so it reads as 0.
        lastSaveTime = Read("ltsvtm");
        latestSaveTime = Math.Max(lastSaveTime, Read("ltstsvtm"));
        totalTime = Read("tt") + TimeFromLastSave(Read("ltsvtmsss"));
        sessionTime = Read("ssntm");
        oldSessionsOnlineTime = Read("ldsnsnntn");
        countedAt = TimeSinceSystemStartup;
        startOfflineTime = node["stofft"].GetLongOrDefault(TotalTime);

        // A damaged time becomes 0 without affecting the others.
        PLong Read(string name) => PLong.TryParse(node[name].Text, out var time) ? time : 0;
    }

    private long TimeFromLastSave(long uptimeAtSave)
    {
        // If the server's clock was set back, it is behind the highest saved time. Until it catches up, time counts from the last
        // save, so that the player loses no time. Later it counts from the highest saved time, so that no time counts twice.
        if (IsValid && LastSaveTime != 0)
            return Math.Max(0, ActualTime - (ActualTime >= latestSaveTime ? latestSaveTime : lastSaveTime));
        if (uptimeAtSave == 0)
            return 0;
        // An uptime below the saved one means that the machine has restarted: only the new uptime is certain.
        return TimeSinceSystemStartup >= uptimeAtSave ? TimeSinceSystemStartup - uptimeAtSave : TimeSinceSystemStartup;
    }
}
