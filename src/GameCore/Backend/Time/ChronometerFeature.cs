namespace Tarrowind.GameCore.Backend;

/// <summary>
/// The trusted clock: confirms the time with a server at the start and after long pauses, and keeps it in the save.
/// </summary>
public sealed class ChronometerFeature : Feature, IAppPauseListener, IAppResumeListener, ICoreSaveable
{
    private readonly IAppEvents appEvents;
    private readonly TimeServer? server;
    private readonly TimeModuleParams parameters;
    private readonly TimeModule time;
    private AlertsFeature? alerts;
    private long pauseTime;

    /// <param name="frames">Provides the machine's uptime.</param>
    /// <param name="date">The machine's clock.</param>
    /// <param name="server">Without one the time is never confirmed.</param>
    public ChronometerFeature(IAppEvents appEvents, FrameClock frames, TimeProvider date, TimeServer? server = null)
        : base(FeatureDependencyType.Chronometer, "Chronometer Feature")
    {
        this.appEvents = appEvents;
        this.server = server;
        parameters = server?.Parameters ?? new TimeModuleParams();
        time = new TimeModule(parameters, frames, date);
    }

    public event Action<ChronometerEventType>? OnChronometerUpdate;

    /// <summary>Whether a server has confirmed the time since the last long pause.</summary>
    public bool IsValid => time.IsValid;

    /// <summary>Whether the game may be played and saved while the time is unconfirmed. Says nothing about the network.</summary>
    public bool IsOffline => parameters.WorkWithoutInternet;

    /// <inheritdoc cref="TimeModule.ActualTime"/>
    public long ActualTime => time.ActualTime;

    /// <inheritdoc cref="TimeModule.ServerTime"/>
    public long ServerTime => time.ServerTime;

    /// <inheritdoc cref="TimeModule.TotalTime"/>
    public long TotalTime => time.TotalTime;

    public long SessionTime => time.SessionTime;

    /// <inheritdoc cref="TimeModule.OnlineTime"/>
    public long OnlineTime => time.OnlineTime;

    public long AfterResumeTime => time.AfterResumeTime;

    /// <inheritdoc cref="TimeModule.LastSaveTime"/>
    public long LastSaveTime => time.LastSaveTime;

    /// <summary>When the game resumes, this is called before everything that reads the clock.</summary>
    public int Priority => -10;

    public string SaveKey => "chrnmtr";

    public void ResetSessionTime() => time.ResetSessionTime();

    /// <summary>
    /// Holds up a player who was offline for too long until the server has confirmed the time. Without a server, completes at
    /// once.
    /// </summary>
    public async Task<Reply<Null>> CheckOffline()
    {
        // Without a server, retrying could never succeed.
        while (!time.CheckOffline() && server is { HasAddress: true })
        {
            Logger.Exception("ErrorAlert. TimeModule. Offline time exceeded.");
            await alerts!.AskForRetry(Texts.KrgcInitErrorTime);
            await ValidateTime();
        }

        return Null.Value;
    }

    public void OnAppPaused() => pauseTime = time.TimeSinceSystemStartup;

    public void OnAppResumed()
    {
        time.ResetAfterResumeTime();
        var paused = time.TimeSinceSystemStartup - pauseTime;
        if (paused < parameters.MaxOfflinePauseTime)
            return;
        time.Invalidate();
        OnChronometerUpdate?.Invoke(ChronometerEventType.Invalidated);
        if (!IsOffline)
            time.Discount(paused);
        ValidateTime().Forget();
    }

    public JSONNode GenerateSaveData() => time.ToJson();

    public void PrepareFromSave(JSONNode saveData) => time.FromJson(saveData);

    protected override async Task<Reply<Null>> Prepare(FeaturesInitOptions initOptions, IFeatureStorage featureStorage)
    {
        alerts = featureStorage.GetFeature<AlertsFeature>();
        time.Start();
        var outcome = await ValidateTime();
        if (outcome is not (ChronometerEventType.Validated or ChronometerEventType.ValidatedOffline))
            return new Failure((long)outcome, $"{Name}: {outcome}") { Advice = Texts.KrgcInitErrorConnection };
        appEvents.AddAppPauseListener(this);
        appEvents.AddAppResumeListener(this);
        if (server is { HasAddress: true })
            ConfirmLater(server).Forget();
        return Null.Value;
    }

    /// <summary>Retries while the time is unconfirmed, as the server may start after the game, or be down for a while.</summary>
    private async Task ConfirmLater(TimeServer server)
    {
        while (true)
        {
            await server.WaitForNextTry();
            if (!IsValid)
                await ValidateTime();
        }
    }

    private async Task<ChronometerEventType> ValidateTime()
    {
        time.Invalidate();
        var reply = server is { HasAddress: true }
            ? await server.RequestServerTime()
            : new Failure((long)ChronometerEventType.ServerNotAvailable, "There is no server");
        // Several requests may be on their way: the last answer counts.
        if (reply.Succeeded)
            time.SetServerTime(reply.Value);
        else
            time.Invalidate();
        Logger.Log(Name, reply.Succeeded ? "The time is confirmed" : $"The time is not confirmed: {reply.Message}");

        var outcome = reply.Succeeded ? ChronometerEventType.Validated
            : IsOffline ? ChronometerEventType.ValidatedOffline
            : (ChronometerEventType)reply.Code;
        OnChronometerUpdate?.Invoke(outcome);
        return outcome;
    }
}

public static class ChronometerFeatureExtensions
{
    public static ChronometerFeature Chronometer(this IFeatureStorage storage) => storage.GetFeature<ChronometerFeature>()!;
}
