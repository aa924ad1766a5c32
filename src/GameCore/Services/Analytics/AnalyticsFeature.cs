/*
 * Hands events and profile changes to a list of analytics services, which the configuration
 * creates in the constructor and Prepare initialises. Two paths lead to them: Send gives an
 * operation to the sender, and CallAll runs it on the services before returning. Both do nothing
 * unless IsInitialized holds, and Call logs a service's exception so that the next service still
 * gets its turn. Once the game connects, its adapter supplies the player's id and the
 * configuration version as event parameters. Pausing or quitting flushes the sender and then
 * reports the profile.
 */
using System.Globalization;

namespace Tarrowind.GameCore.Features.Analytics;

public sealed record AnalyticsFeatureConfig : FeatureConfig
{
    /// <summary>Creates the services, in the order in which they receive an event.</summary>
    public Func<DataFolder, IReadOnlyList<AnalyticsService>> Analytics { get; init; } =
        static folder => [new ProfileAnalytics(folder), new CloudAnalytics(folder), new SocialAnalytics(folder)];

    public string ParamsFileName { get; init; } = "analytics_params.json";
}

/// <summary>Passes events and changes of the player's profile to all services. Drops them before the feature's start.</summary>
public sealed partial class AnalyticsFeature
    : Feature, IAnalyticsAdapter, ICoreSaveable, IAppPauseListener, IAppResumeListener, IAppQuitListener
{
    /// <summary>
    /// ConversionDaysKey is part of the save format: GenerateSaveData writes the list under it and
    /// PrepareFromSave reads it back, so a new name would lose the days already reported.
    /// </summary>
    private const string LogTag = "Analytics", ConversionDaysKey = "cnvrsn_ds";

    /// <summary>
    /// SocialAnalytics looks up the event names that result for days 3 and 7, so changing these
    /// numbers or the format of the name affects its mirrored events.
    /// </summary>
    private static ReadOnlySpan<int> DaysToReportOn => [1, 3, 7, 14, 28];

    private readonly AnalyticsFeatureConfig config;
    private readonly GCBehaviour root;
    private readonly IReadOnlyList<AnalyticsService> analytics;
    private readonly AnalyticsBehaviour sender;
    private readonly List<int> reportedConversionDays = [];
    private ChronometerFeature? chronometer;
    private CoreDefaultsFeature? coreDefaults;

    public AnalyticsFeature(AnalyticsFeatureConfig config, GCBehaviour root)
        : base(FeatureDependencyType.Analytics, "Analytics Feature")
    {
        this.config = config;
        this.root = root;
        analytics = config.Analytics(root.Stage.Platform.Folder);
        sender = new AnalyticsBehaviour(analytics, Call);
    }

    /// <summary>Null until the game has connected to the framework.</summary>
    public IGameAdapter? GameAdapter { get; private set; }

    /// <summary>Whole days since the first launch.</summary>
    public int CurrentDay => (int)((chronometer?.TotalTime ?? 0) / DateUtils.SecondsInDay);

    public long SessionsCount => coreDefaults?.SessionsCount ?? 0;

    public string Day => CurrentDay.ToString(CultureInfo.InvariantCulture);

    public string Session => SessionsCount.ToString(CultureInfo.InvariantCulture);

    /// <summary>
    /// Invariant lower-casing keeps the result independent of the current culture: "IT" becomes
    /// "it" even under Turkish rules, which would give a dotless i.
    /// </summary>
    public string Country => root.Stage.Platform.Device.Country.ToLowerInvariant();

    public override IReadOnlyList<FeatureDependencyType> DependencyMask { get; } =
    [
        FeatureDependencyType.Chronometer, FeatureDependencyType.CoreDefaults, FeatureDependencyType.Vorn,
        FeatureDependencyType.VornFiles,
    ];

    /// <summary>Called after all listeners that may have something to report.</summary>
    public int Priority => 4;

    public string SaveKey => "anltcs";

    private bool IsInitialized => InitState == InitializeState.Initialized;

    /// <summary>Returns the service of this type; null if it isn't in use.</summary>
    public T? Service<T>() where T : AnalyticsService => analytics.OfType<T>().FirstOrDefault();

    public Dictionary<string, object?> CreateDictionaryParameters(bool addBasicParameters)
    {
        var parameters = new Dictionary<string, object?>();
        if (addBasicParameters)
            AddBasicParameters(parameters);
        return parameters;
    }

    /// <summary>Sends an event to all services immediately, adding the player's id and the properties asked for.</summary>
    public void PostEvent(string eventName, IReadOnlyDictionary<string, object?>? data, AdditionalProps additionalProps)
    {
        // Copies the caller's data, so the parameters added below don't appear in the caller's
        // dictionary. Null data gives an empty one.
        var parameters = data?.ToDictionary() ?? [];
        AddBasicParameters(parameters);
        AddProps(parameters, additionalProps);
        // The services share this one dictionary, so none of them may change it.
        CallAll(service => service.SendEvent(eventName, parameters));
    }

    /// <summary>Sends an event to one service per frame, with just these parameters. Don't change them afterwards.</summary>
    public void SendEvent(string name, IReadOnlyDictionary<string, object?> parameters) =>
        Send(service => service.SendEvent(name, parameters));

    public void SendEvent(string name) => Send(service => service.SendEvent(name));

    public void AddUserProfileCounter(string attributeKey, double delta) => AddCounterToUserProfile(attributeKey, delta);

    public void AddCounterToUserProfile(string key, double delta) =>
        CallAll(service => service.AddCounterToUserProfile(key, delta));

    public void AddNumberToUserProfile(string key, double value) =>
        CallAll(service => service.AddNumberToUserProfile(key, value));

    public void AddStringToUserProfile(string key, string? value) =>
        CallAll(service => service.AddStringToUserProfile(key, value));

    public void AddBoolToUserProfile(string key, bool value) => CallAll(service => service.AddBoolToUserProfile(key, value));

    public void ReportUserProfile() => CallAll(static service => service.ReportUserProfile());

    public void SetUserProfileId(string? id) => CallAll(service => service.SetUserProfileID(id));

    /// <summary>Reports that the game was opened, once on each of the <see cref="DaysToReportOn"/>.</summary>
    public void CheckDefaultEvents()
    {
        // With a total time of 3.5 days CurrentDay is 3, which is in the list, so
        // "open_game_in_3_days" is reported and 3 is remembered; further calls on that day return
        // early. A day without a check isn't made up for: checks on days 2 and 4 alone report
        // nothing.
        var day = CurrentDay;
        if (!DaysToReportOn.Contains(day) || reportedConversionDays.Contains(day))
            return;
        Report($"open_game_in_{Day}_days", []);
        reportedConversionDays.Add(day);
    }

    public JSONNode GenerateSaveData() => JSONNode.Of(
        (ConversionDaysKey, JSONNode.Array(reportedConversionDays.Select(static day => (JSONNode)day))));

    public void PrepareFromSave(JSONNode saveData) =>
        reportedConversionDays.AddRange(saveData[ConversionDaysKey].Select(static day => day.AsInt()));

    void IAppPauseListener.OnAppPaused() => Leave();

    void IAppQuitListener.OnAppQuit() => Leave();

    void IAppResumeListener.OnAppResumed() => CallAll(static service => service.ResumeApp());

    protected override Task<Reply<Null>> Prepare(FeaturesInitOptions initOptions, IFeatureStorage featureStorage)
    {
        chronometer = featureStorage.Chronometer();
        coreDefaults = featureStorage.CoreDefaults();
        var parameters = featureStorage.VornFiles().JsonByName(config.ParamsFileName);
        // Uses Call directly, so initialisation doesn't depend on IsInitialized, and a service
        // whose Init throws doesn't keep the others from starting.
        foreach (var service in analytics)
            Call(service, started => started.Init(parameters[started.ConfigKey]));
        root.Object.Add(new SceneObject { Name = "~~" + Name, Components = [sender] });
        root.AddAppPauseListener(this);
        root.AddAppQuitListener(this);
        root.AddAppResumeListener(this);
        coreDefaults.OnGameConnectedToCore += ConnectGame;
        featureStorage.Save().SaveChosen += ReportSelectedSave;
        return Ready;
    }

    /// <summary>Logs a service's exceptions, so that they don't interrupt the game.</summary>
    private static void Call(AnalyticsService service, Action<AnalyticsService> operation)
    {
        try
        {
            operation(service);
        }
        catch (Exception error)
        {
            Logger.Exception(error);
        }
    }

    /// <returns>The first key that already existed, at which adding stopped; null if all were added.</returns>
    private static string? AddAll(Dictionary<string, object?> parameters, IEnumerable<(string Key, object? Value)> additions)
    {
        // Skips null values, which is how callers leave a parameter out, and never overwrites: if
        // "player_id" is taken, the existing value stays and "config_version" isn't tried.
        foreach (var (key, value) in additions)
            if (value != null && !parameters.TryAdd(key, value))
                return key;
        return null;
    }

    private void ConnectGame()
    {
        // coreDefaults can't be null here, because Prepare sets it before subscribing this method.
        // The adapter is stored before the check of days, so that AddBasicParameters can already
        // find the player's id in it.
        GameAdapter = coreDefaults!.GameAdapter;
        CallAll(service =>
        {
            service.GameAdapter = GameAdapter;
            service.AnalyticsAdapter = coreDefaults.AnalyticsAdapter;
        });
        CheckDefaultEvents();
    }

    private void AddBasicParameters(Dictionary<string, object?> parameters)
    {
        // A dictionary made by CreateDictionaryParameters with basic parameters and then passed to
        // PostEvent comes through here twice. The second time a known "player_id" is already
        // taken, which is logged as a plain message, whereas AddProps logs an error.
        var taken = AddAll(parameters,
            [("player_id", Given(GameAdapter?.PlayerId)), ("config_version", Given(GameAdapter?.ConfigVersion))]);
        if (taken != null)
            Logger.Log(LogTag, $"The event has a parameter \"{taken}\" already.");

        static string? Given(string? text) => text == "" ? null : text;
    }

    private void AddProps(Dictionary<string, object?> parameters, AdditionalProps props)
    {
        // A property that wasn't asked for becomes null and is skipped by AddAll. The day goes out
        // as text and the session as a long, two types that CloudAnalytics keeps; it would drop an
        // int.
        var taken = AddAll(parameters,
        [
            ("day", props.day ? Day : null),
            ("session", props.currentSession ? SessionsCount : null),
            ("country", props.country ? Country : null),
        ]);
        if (taken != null)
            Logger.Error(LogTag, $"The event has a parameter \"{taken}\" already.");
    }

    private void Send(Action<AnalyticsService> send)
    {
        if (IsInitialized)
            sender.Send(send);
    }

    private void CallAll(Action<AnalyticsService> operation)
    {
        if (IsInitialized)
            foreach (var service in analytics)
                Call(service, operation);
    }

    private void Leave()
    {
        // Flushes first, because the sender spreads its work over frames and a paused or quitting
        // game may not get another one. A pause followed by a quit reports the profile twice.
        sender.Flush();
        ReportUserProfile();
    }
}

public static class AnalyticsFeatureExtensions
{
    /// <summary>Null when the feature is switched off.</summary>
    public static AnalyticsFeature? Analytics(this IFeatureStorage storage) => storage.GetFeature<AnalyticsFeature>();
}
