/*
 * Asks the player for consent to tracking and passes the answer to trackers, install attribution
 * and analytics. Prepare loads the parameters and calls SettleConsent, which may make the request
 * at once; TryToRequestAppTrackingAuthorization makes it later. A request first looks for an
 * Obstacle, then lets the system's current status choose between the game's alert, the system's
 * prompt and the settings. Approve and Deny bring the result to the trackers. The saved state
 * remembers earlier alerts, and Prepare must have set the services before a request can use them.
 */
using Tarrowind.Engine.Hosting;
using Tarrowind.GameCore.Adapters.AppTracking;
using Tarrowind.GameCore.Features.Analytics;
using Tarrowind.GameCore.JsonPatching;
using Outcome = Tarrowind.GameCore.Features.AppTracking.AppTrackingAlertRequestStatus;

namespace Tarrowind.GameCore.Features.AppTracking;

public sealed record AppTrackingFeatureConfig
{
    public string ParamsFileName { get; init; } = "app_tracking_params.json";

    public Func<PlatformServices, AppTrackingProvider> Provider { get; init; } =
        static platform => new AppTrackingAndroidProvider(platform.Tracking);

    /// <summary>Services that know which link led to the installation. A desktop has none.</summary>
    public IReadOnlyList<IAttributionProvider> AttributionProviders { get; init; } = [];
}

/// <summary>
/// The player's consent to tracking, asked in two steps: the game's own alert, then the system's prompt or settings. On a system
/// without such a consent nobody is asked.
/// </summary>
public sealed class AppTrackingFeature(AppTrackingFeatureConfig config, Stage stage)
    : Feature(FeatureDependencyType.AppTracking, "AppTracking Feature"), ICoreSaveable, IAppTrackingStatusProvider
{
    private const float SecondsForSettings = 0.4f;

    private readonly AppTrackingState state = new(stage.Platform.Preferences);
    private readonly AppTrackingService service = new(config.Provider(stage.Platform), stage);
    /// <summary>
    /// Built from a null node so that the rules can be read before Prepare has loaded the file.
    /// </summary>
    private AppTrackingParameters parameters = new(JSONNode.Null());
    private IReadOnlyList<IAppTracker> trackers = [];
    private InstallTrackingManager installTrackingManager = null!;
    private ChronometerFeature chronometer = null!;
    private VornFilesFeature vornFiles = null!;
    private AlertsFeature alerts = null!;
    private AnalyticsFeature? analytics;

    /// <summary>
    /// A stored time of 0 means that the player has never been asked.
    /// </summary>
    public bool AuthorizationRequestedEarlier => state.PreviousAlertTime > 0;

    /// <summary>
    /// Analytics isn't listed, so it may be missing or start later than this feature; Prepare
    /// checks its state for that reason.
    /// </summary>
    public override IReadOnlyList<FeatureDependencyType> DependencyMask { get; } =
    [
        FeatureDependencyType.Alerts, FeatureDependencyType.Chronometer, FeatureDependencyType.CoreDefaults,
        FeatureDependencyType.Vorn, FeatureDependencyType.VornFiles,
    ];

    public string SaveKey => "app_trckng";

    public Task<Reply<AppTrackingStatus>> GetAppTrackingStatus() => service.GetAppTrackingStatusAsync();

    public Task<Reply<string>> GetAdvertisingId() => service.GetAdvertisingIdAsync();

    /// <summary>
    /// Returns the bare Value, so a failed request can't be told from a status here;
    /// GetAppTrackingStatus keeps the difference.
    /// </summary>
    public async Task<AppTrackingStatus> GetStatusAsync() => (await GetAppTrackingStatus()).Value;

    /// <summary>Whether to offer a way to the system's settings, the only place where a refusal can be undone.</summary>
    public async Task<bool> GetSettingsControlEnableStatus() =>
        parameters.Enabled && await GetStatusAsync() == AppTrackingStatus.Denied;

    public void OpenSystemSettings() => service.RequestAppTrackingSystemSettings();

    public Task<Outcome> TryToRequestAppTrackingAuthorization() => TryToRequestAppTrackingAuthorization(onInit: false);

    public void UpdateTrackersStatus(bool status)
    {
        foreach (var tracker in trackers)
            tracker.SetTrackingStatus(status);
    }

    /// <summary>Patches the original file, not the current parameters, so patches don't add up.</summary>
    public bool ApplyConfigurationPatch(JSONNode patch)
    {
        // If patching fails, the parameters in use stay as they were, including the effect of an
        // earlier patch.
        var patched = JsonPatcher.ApplyTo(ReadParameters(), patch);
        if (patched.IsSuccess)
            parameters = new AppTrackingParameters(patched.result);
        else
            Logger.Error(nameof(AppTrackingFeature), "Failed to apply configuration patch.");
        return patched.IsSuccess;
    }

    public JSONNode GenerateSaveData()
    {
        state.SaveToPrefs();
        return state.ToJson();
    }

    public void PrepareFromSave(JSONNode saveData) => state.FromJson(saveData);

    /// <summary>
    /// The start ends only after SettleConsent, so a request made during it holds the start up
    /// until the player has answered.
    /// </summary>
    protected override async Task<Reply<Null>> Prepare(FeaturesInitOptions initOptions, IFeatureStorage featureStorage)
    {
        chronometer = featureStorage.Chronometer();
        vornFiles = featureStorage.VornFiles();
        alerts = featureStorage.Alerts();
        analytics = featureStorage.Analytics();
        // Trackers, attribution and parameters must be in place before SettleConsent, which uses
        // all three.
        trackers = [new SocialAppTracker(analytics?.Service<SocialAnalytics>())];
        installTrackingManager = new InstallTrackingManager([new AttributionRegistrarMock()], config.AttributionProviders,
            [new ProfileTrackingService(analytics?.Service<ProfileAnalytics>())]);
        parameters = new AppTrackingParameters(ReadParameters());

        // The game starts even if asking for consent fails.
        await Replies.Caught(SettleConsent);
        // Waits until analytics has started, or the event that the check posts would be lost.
        if (analytics is { InitState: not InitializeState.Initialized })
            analytics.FeatureInitialized += () => CheckAdvertisingId().Forget();
        else
            CheckAdvertisingId().Forget();
        return Null.Value;
    }

    private JSONNode ReadParameters() => vornFiles.JsonByName(config.ParamsFileName);

    private async Task<Reply<Null>> SettleConsent()
    {
        var status = await GetAppTrackingStatus();
        // Asks only if the status could be read, the parameters want a request at the start and
        // the status calls for one; otherwise the system's status decides alone. A player who puts
        // off the decision gives AppTrackingDecisionDelayed, which isn't authorized, while a
        // request with the flow switched off gives Disabled, which is.
        var isAuthorized = status.Succeeded && parameters.RequestAuthorizationOnInit && status.Value.ShouldRequestAuthorization()
            ? (await TryToRequestAppTrackingAuthorization(onInit: true)).IsTrackingAuthorized()
            : status.Value == AppTrackingStatus.Authorized;
        // Only switches trackers on; switching them off is left to Deny. After an approval Approve
        // has already told them, so a tracker must accept the same status twice.
        if (isAuthorized)
            UpdateTrackersStatus(true);
        installTrackingManager.ProcessAttribution();
        return Null.Value;
    }

    private async Task<Outcome> TryToRequestAppTrackingAuthorization(bool onInit)
    {
        // A request at the start skips the minimum times but not the interval between alerts. With
        // an interval of 86400, a last alert at 100000 and a total time of 150000, only 50000
        // seconds have passed, which is too early; from 186400 on the player can be asked.
        if (Obstacle(onInit) is { } obstacle)
            return obstacle;
        var status = await GetAppTrackingStatus();
        // SkipGameAlert matters only while the status is undefined. After a refusal the game's
        // alert still comes first, since it leads on to the settings.
        return !status.Succeeded ? Outcome.StatusRequestFailed : status.Value switch
        {
            AppTrackingStatus.Undefined when parameters.SkipGameAlert => await ShowSystemAlertOnly(),
            AppTrackingStatus.Undefined => await ShowAlert(shouldOpenSystemSettings: false),
            AppTrackingStatus.Denied => await ShowAlert(shouldOpenSystemSettings: true),
            AppTrackingStatus.Restricted => Outcome.AppTrackingRestricted,
            AppTrackingStatus.Authorized => Outcome.AppTrackingAuthorized,
            _ => Outcome.Undefined,
        };
    }

    /// <returns>Why the player can't be asked now; null if they can.</returns>
    private Outcome? Obstacle(bool onInit) =>
        !parameters.Enabled ? Outcome.Disabled
        : !onInit && chronometer.OnlineTime < parameters.MinOnlineTime ? Outcome.NotEnoughOnlineTime
        : !onInit && chronometer.TotalTime < parameters.MinOfflineTime ? Outcome.NotEnoughOfflineTime
        : !onInit && chronometer.SessionTime < parameters.MinSessionTime ? Outcome.NotEnoughSessionTime
        : AuthorizationRequestedEarlier && chronometer.TotalTime - state.PreviousAlertTime < parameters.TimeBetweenAlerts
            ? Outcome.NotEnoughTimePassedFromPreviousAttempt
            : null;

    private Task<Outcome> ShowSystemAlertOnly()
    {
        // Recorded before the request, so a failed prompt also starts the waiting time.
        // AlertViewCount stays as it is, because the game's own alert isn't shown.
        state.PreviousAlertTime = chronometer.TotalTime;
        return RequestAppTrackingAuthorization();
    }

    private async Task<Outcome> ShowAlert(bool shouldOpenSystemSettings)
    {
        // Time and count change before the wait for an answer: the interval runs from the showing
        // of the alert, and "try_count" in the view event already includes it.
        state.PreviousAlertTime = chronometer.TotalTime;
        state.AlertViewCount++;
        Post("app_tracking_alert_view");
        // False means a delay, not a refusal: trackers keep their status, and the player can be
        // asked again once TimeBetweenAlerts has passed.
        if (!await alerts.Ask<bool>(static decided => new AppTrackingAsyncAlert(decided)))
        {
            Post("app_tracking_alert_delayed");
            return Outcome.AppTrackingDecisionDelayed;
        }

        state.AllowedEarlierInAlert = true;
        Post("app_tracking_alert_allowed");
        return shouldOpenSystemSettings ? await ShowSystemSettings() : await RequestAppTrackingAuthorization();
    }

    private async Task<Outcome> RequestAppTrackingAuthorization()
    {
        var answer = await service.RequestAppTrackingAuthorizationAsync();
        state.SystemAlertShown |= answer.Succeeded;
        // The answer can change whether an advertising id is available. The check isn't awaited,
        // so it doesn't hold up the outcome.
        CheckAdvertisingId().Forget();
        return !answer.Succeeded ? Outcome.AuthorizationRequestFailed : answer.Value switch
        {
            AppTrackingStatus.Authorized => Approve("app_tracking_system_alert_allowed", Outcome.AppTrackingAuthorized),
            AppTrackingStatus.Denied => Deny("app_tracking_system_alert_denied", Outcome.AppTrackingDenied),
            AppTrackingStatus.Restricted => Outcome.AppTrackingRestricted,
            _ => Outcome.Undefined,
        };
    }

    private async Task<Outcome> ShowSystemSettings()
    {
        OpenSystemSettings();
        // If opening the settings pauses the game, this wait ends only after the player has returned.
        await stage.Delay(SecondsForSettings);
        // Opening the settings returns no answer, so the status has to be read again.
        var status = await GetAppTrackingStatus();
        return !status.Succeeded ? Outcome.StatusRequestFailedAfterSettings : status.Value switch
        {
            AppTrackingStatus.Authorized => Approve("app_tracking_settings_allowed", Outcome.AppTrackingAuthorizedAfterSettings),
            AppTrackingStatus.Denied => Deny("app_tracking_settings_denied", Outcome.AppTrackingDeniedAfterSettings),
            AppTrackingStatus.Restricted => Outcome.AppTrackingRestrictedAfterSettings,
            _ => Outcome.Undefined,
        };
    }

    private Outcome Approve(string eventName, Outcome outcome)
    {
        Post(eventName);
        UpdateTrackersStatus(true);
        // During the start this comes before SettleConsent's own ProcessAttribution, which follows
        // whatever the player answered.
        if (parameters.RepeatAttributionProcessingOnApprovedTracking)
            installTrackingManager.ProcessAttributionOnApprovedTracking();
        return outcome;
    }

    private Outcome Deny(string eventName, Outcome outcome)
    {
        Post(eventName);
        UpdateTrackersStatus(false);
        return outcome;
    }

    /// <summary>
    /// Reports whether there is an advertising id, if that has changed. A missing id isn't reported before the player has been
    /// asked about tracking.
    /// </summary>
    private async Task CheckAdvertisingId()
    {
        var previous = state.HasAdvertisingId;
        var id = (await GetAdvertisingId()).Value;
        // Null, an empty text and the empty Guid all count as having no id.
        var hasId = !string.IsNullOrEmpty(id) && id != Guid.Empty.ToString();
        state.HasAdvertisingId = hasId;
        if (previous == hasId)
            return;
        // A failed status request doesn't match the pattern, so a missing id is reported in that
        // case too. With an id present, the status isn't requested at all.
        if (hasId || await GetAppTrackingStatus() is not { Succeeded: true, Value: AppTrackingStatus.Undefined })
            Post("has_advertising_id", hasId);
    }

    private void Post(string eventName, bool? hasId = null)
    {
        // Times go out as whole days, cut off: 1.9 days give 1. "offline_time" is the total time
        // that MinOfflineTime is compared with, not time without a connection.
        var data = new Dictionary<string, object?>
        {
            ["alert_version"] = parameters.Version,
            ["try_count"] = state.AlertViewCount,
            ["test_mode"] = false,
            ["online_time"] = (int)(chronometer.OnlineTime / DateUtils.SecondsInDay),
            ["offline_time"] = (int)(chronometer.TotalTime / DateUtils.SecondsInDay),
        };
        if (hasId != null)
            data["has_idfa"] = hasId;
        analytics?.PostEvent(eventName, data, new AdditionalProps(day: false, currentSession: true, country: false));
    }
}

public static class AppTrackingFeatureExtensions
{
    /// <summary>
    /// Declares the result as not null, so it is meant for games in which this feature is
    /// registered.
    /// </summary>
    public static AppTrackingFeature AppTracking(this IFeatureStorage storage) => storage.GetFeature<AppTrackingFeature>()!;
}
