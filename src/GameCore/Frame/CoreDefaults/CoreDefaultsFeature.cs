using Tarrowind.GameCore.Configurations;
using Tarrowind.GameCore.Features.Vorn;

namespace Tarrowind.GameCore.Features.CoreDefaults;

/// <summary>
/// What all features share: the settings of <c>core_defaults.json</c>, the sessions of the player, and the way to the game.
/// </summary>
/// <param name="appEvents">Tell when the player comes back.</param>
/// <param name="deployment">Completes links to the pages of the server in use.</param>
public sealed class CoreDefaultsFeature(CoreDefaultsFeatureConfig config, IAppEvents appEvents, Deployment deployment)
    : Feature(FeatureDependencyType.CoreDefaults, "CoreDefaults Feature"), IAppResumeListener, ICoreSaveable
{
    private const string FileName = "core_defaults.json", SessionCountKey = "sncnt", StartVersionKey = "strt_vrsn";
    private const int Week = DateUtils.DaysInWeek * DateUtils.SecondsInDay;

    private ChronometerFeature chronometer = null!;
    private VornFeature? vorn;
    private JSONNode defaults = JSONNode.Null();
    private PLong sessionCount = 1;

    /// <summary>Kept while a pause waits to be measured.</summary>
    private long? saveTimeBeforePause;

    /// <summary>Both adapters are there. Raised once: later readers use the properties.</summary>
    public event Block? OnGameConnectedToCore;

    /// <summary>None before the game has started.</summary>
    public IGameAdapter? GameAdapter { get; private set; }

    public IAnalyticsAdapter? AnalyticsAdapter { get; private set; }

    public string PlayerId => GameAdapter?.PlayerId ?? "";

    public long SessionsCount => sessionCount;

    /// <summary>The version that the player began with, in the words of the reports, which know no desktops.</summary>
    public string StartVersion { get; private set; } = $"{AppVersion.Name} (Android)";

    public string AppStoreLink => Link("android_app_store_link");

    public RateData RateData => new(AppStoreLink);

    /// <summary>The page with all games of their maker.</summary>
    public string DevStoreId => Link("android_dev_store_id");

    public string PrivacyUrl => Link("privacy_url");

    public string TermsUrl => Link("terms_url");

    public string PrivacyPartnersUrl => Link("privacy_partners_url");

    public string VkSupportLink => Link("vk_support_link");

    public string FbSupportLink => Link("fb_support_link");

    public string SupportMail => Text("mail_support");

    public string SupportMailSubject => Text("mail_support_subject");

    public string ShareLink =>
        Link("ru".Equals(vorn?.CurrentLocale, StringComparison.OrdinalIgnoreCase) ? "share_url_ru" : "share_url");

    /// <summary>Seconds between two copies of the save into the cloud.</summary>
    public long CloudSaveTime => defaults["cloud_save_time"].AsLong();

    /// <summary>Seconds. A file that cannot be read says 0 here as everywhere.</summary>
    public long TimeBetweenKRGamesIconUpdates =>
        defaults["time_between_krgames_icon_updates"].GetLongOrDefault(defaults.IsObject ? Week : 0);

    /// <summary>Players of these countries are asked for their consent. Capital letters.</summary>
    public IReadOnlyList<string> Countries => [.. defaults["included_countries"].Select(static country => country.Text!)];

    public bool ShowInAppReview => defaults["show-in-app-review"].AsBool();

    public SpritePack SoftCurrencyIconPack => config.SoftCurrencyIconPack;

    public SpritePack HardCurrencyIconPack => config.HardCurrencyIconPack;

    public SpritePack ScoreIconPack => config.ScoreIconPack;

    public SubscriptionSpritesContainer SubscriptionSprites => config.SubscriptionSprites;

    public override IReadOnlyList<FeatureDependencyType> DependencyMask { get; } =
        [FeatureDependencyType.Chronometer, FeatureDependencyType.Vorn, FeatureDependencyType.VornFiles];

    public int Priority => 2;

    public string SaveKey => "crdfts";

    /// <summary>At the end of the start-up.</summary>
    public void ConnectWithGame(IGameAdapter? gameAdapter, IAnalyticsAdapter? analyticsAdapter)
    {
        GameAdapter = Connect(GameAdapter, gameAdapter, "game");
        AnalyticsAdapter = Connect(AnalyticsAdapter, analyticsAdapter, "analytics");
        var waiting = OnGameConnectedToCore;
        OnGameConnectedToCore = null;
        waiting.SafeInvoke();
    }

    public void OnAppResumed()
    {
        if (GameAdapter == null)
            return;
        // How long the player was away is only certain once the time is confirmed. Saves may be written until then.
        saveTimeBeforePause ??= chronometer.LastSaveTime;
        CheckPause();
    }

    public JSONNode GenerateSaveData() => JSONNode.Of(
        (SessionCountKey, sessionCount.ToString()), (StartVersionKey, StartVersion));

    public void PrepareFromSave(JSONNode saveData)
    {
        if (saveData != null)
        {
            sessionCount = PLong.Parse(saveData[SessionCountKey].Text);
            if (saveData[StartVersionKey].GetStringOrDefault("") is { Length: > 0 } version)
                StartVersion = version;
        }

        CheckForNewSession(chronometer.LastSaveTime);
        Logger.Log(Name, $"Sessions: {SessionsCount}");
    }

    protected override Task<Reply<Null>> Prepare(FeaturesInitOptions initOptions, IFeatureStorage featureStorage)
    {
        (chronometer, vorn) = (featureStorage.Chronometer(), featureStorage.Vorn());
        defaults = featureStorage.VornFiles().JsonByName(FileName);
        appEvents.AddAppResumeListener(this);
        chronometer.OnChronometerUpdate += _ => CheckPause();
        return Ready;
    }

    private string Text(string key) => defaults[key].TextOr("");

    private string Link(string key) => deployment.Resolve(Text(key));

    private T? Connect<T>(T? connected, T? adapter, string name) where T : class
    {
        if (connected != null)
            Logger.Warning(Name, $"Second connect of {name} adapter, don't do this.");
        else if (adapter == null)
            Logger.Warning(Name, $"Don't send 'null' for {name} adapter");
        return connected ?? adapter;
    }

    private void CheckPause()
    {
        if (!chronometer.IsValid || saveTimeBeforePause is not { } saveTime)
            return;
        saveTimeBeforePause = null;
        CheckForNewSession(saveTime);
    }

    /// <summary>A player who was away for long enough begins a new session.</summary>
    private void CheckForNewSession(long lastSaveTime)
    {
        if (chronometer.ActualTime - lastSaveTime <= defaults["session_offline_time"].AsLong())
            return;
        sessionCount++;
        chronometer.ResetSessionTime();
    }
}

public static class CoreDefaultsFeatureExtensions
{
    public static CoreDefaultsFeature CoreDefaults(this IFeatureStorage storage) => storage.GetFeature<CoreDefaultsFeature>()!;
}
