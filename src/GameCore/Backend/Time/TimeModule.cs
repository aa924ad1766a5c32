namespace Tarrowind.GameCore.Backend;

/// <summary>What happened to the confirmed time. The numbers are the codes of a failed start.</summary>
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
/// The counters of the trusted clock, in whole seconds. They follow the machine's uptime and not the frames: a stall loses no
/// time, a pause counts, and setting the machine's date moves nothing but an unconfirmed <see cref="ActualTime"/>.
/// </summary>
/// <param name="frames">Know the machine's uptime.</param>
/// <param name="date">The machine's own.</param>
public sealed class TimeModule(TimeModuleParams parameters, FrameClock frames, TimeProvider date)
{
    private const string NotConfirmed = "NULL";
    private const long Never = -1;

    /// <summary>What the counters showed at the uptime <see cref="countedAt"/>.</summary>
    private PLong totalTime, sessionTime, oldSessionsOnlineTime;
    private long countedAt, resumedAt;

    /// <summary>The Unix time less the uptime, as a server has last confirmed it.</summary>
    private PLong? serverLead;
    private PLong lastSaveTime;

    /// <summary>The latest confirmed Unix time of all saves. A clock that was set back is behind it for a while.</summary>
    private PLong latestSaveTime;

    /// <summary>The total time of the last start at which the time was confirmed.</summary>
    private long startOfflineTime = Never;

    public bool IsValid { get; private set; }

    /// <summary>Unix time. While no server has confirmed it, that of the machine.</summary>
    public long ActualTime => IsValid ? KnownTime : date.GetUtcNow().ToUnixTimeSeconds();

    /// <summary>What the servers' own clocks show, for dates that they have set.</summary>
    public long ServerTime => ActualTime - (IsValid ? parameters.ServerTimeDelay : 0);

    /// <summary>Since the first launch, with all the time between sessions that is known of.</summary>
    public long TotalTime => totalTime + SinceCounted;

    public long SessionTime => sessionTime + SinceCounted;

    /// <summary>Of all sessions together.</summary>
    public long OnlineTime => oldSessionsOnlineTime + SessionTime;

    public long AfterResumeTime => TimeSinceSystemStartup - resumedAt;

    /// <summary>The Unix time of the last save; 0 when no server had confirmed any by then.</summary>
    public long LastSaveTime => lastSaveTime;

    public long TimeSinceSystemStartup => (long)frames.Uptime;

    /// <summary>
    /// Unix time by the last confirmed one, which saves are dated by: the server may be gone before the game. 0 without any.
    /// </summary>
    private long KnownTime => serverLead + TimeSinceSystemStartup ?? 0;

    private long SinceCounted => TimeSinceSystemStartup - countedAt;

    /// <summary>The counters begin at 0.</summary>
    public void Start() => countedAt = resumedAt = TimeSinceSystemStartup;

    public void SetServerTime(long time)
    {
        serverLead = time + parameters.ServerTimeDelay - TimeSinceSystemStartup;
        IsValid = true;
    }

    public void Invalidate() => IsValid = false;

    /// <summary>Takes seconds that have just passed out of the counters.</summary>
    public void Discount(long seconds) => countedAt += seconds;

    public void ResetAfterResumeTime() => resumedAt = TimeSinceSystemStartup;

    public void ResetSessionTime()
    {
        oldSessionsOnlineTime = OnlineTime;
        sessionTime = -SinceCounted;
    }

    /// <summary>Whether the player is within the limit of time offline. A confirmed time restarts it.</summary>
    public bool CheckOffline()
    {
        if (IsValid)
            startOfflineTime = TotalTime;
        return startOfflineTime == Never || parameters.MaxOfflineTime == 0
            || TotalTime - startOfflineTime < parameters.MaxOfflineTime;
    }

    /// <summary>Also records this moment as <see cref="LastSaveTime"/>.</summary>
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
        if (node == null)
            return;
        // Not confirmed is no time, either.
        lastSaveTime = Read("ltsvtm");
        latestSaveTime = Math.Max(lastSaveTime, Read("ltstsvtm"));
        totalTime = Read("tt") + TimeFromLastSave(Read("ltsvtmsss"));
        sessionTime = Read("ssntm");
        oldSessionsOnlineTime = Read("ldsnsnntn");
        countedAt = TimeSinceSystemStartup;
        startOfflineTime = node["stofft"].GetLongOrDefault(TotalTime);

        // One damaged time takes none of the others with it.
        PLong Read(string name) => PLong.TryParse(node[name].Text, out var time) ? time : 0;
    }

    private long TimeFromLastSave(long uptimeAtSave)
    {
        // A server whose clock was set back takes nothing from the player.
        // One that comes forward again does not give what it has given before.
        if (IsValid && LastSaveTime != 0)
            return Math.Max(0, ActualTime - (ActualTime >= latestSaveTime ? latestSaveTime : lastSaveTime));
        if (uptimeAtSave == 0)
            return 0;
        // A machine that has run for a shorter time than at the save was restarted since: only its new uptime is certain.
        return TimeSinceSystemStartup >= uptimeAtSave ? TimeSinceSystemStartup - uptimeAtSave : TimeSinceSystemStartup;
    }
}
