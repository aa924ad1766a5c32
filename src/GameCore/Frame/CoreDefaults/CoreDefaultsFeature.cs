using Tarrowind.GameCore.Configurations;
using Tarrowind.GameCore.Features.Vorn;

namespace Tarrowind.GameCore.Features.CoreDefaults;

/// <summary>
/// What the features share: the settings of <c>core_defaults.json</c>, the player's sessions and the game's adapters.
/// </summary>
/// <param name="appEvents">Reports when the player comes back.</param>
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

    /// <summary>When the game was last saved before a pause; null once the length of the pause has been checked.</summary>
    private long? saveTimeBeforePause;

    /// <summary>Raised once, when the game has connected. After that, read <see cref="GameAdapter"/> instead.</summary>
    public event Block? OnGameConnectedToCore;

    /// <summary>Null until the game has connected.</summary>
    public IGameAdapter? GameAdapter { get; private set; }

    public IAnalyticsAdapter? AnalyticsAdapter { get; private set; }

    public string PlayerId => GameAdapter?.PlayerId ?? "";

    public long SessionsCount => sessionCount;

    /// <summary>The first version that the player ran. The platform is always given as Android.</summary>
    public string StartVersion { get; private set; } = $"{AppVersion.Name} (Android)";

    public string AppStoreLink => Link("android_app_store_link");

    public RateData RateData => new(AppStoreLink);

    /// <summary>The page with all games of the game's maker.</summary>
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

    /// <summary>Seconds before a routine save may update the copy in the cloud again.</summary>
    public long CloudSaveTime => defaults["cloud_save_time"].AsLong();

    /// <summary>In seconds. A week if not set, 0 if the settings can't be read.</summary>
    public long TimeBetweenKRGamesIconUpdates =>
        defaults["time_between_krgames_icon_updates"].GetLongOrDefault(defaults.IsObject ? Week : 0);

    /// <summary>Players in these countries are asked for consent. Upper-case codes.</summary>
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

    /// <summary>Called at the end of the start-up.</summary>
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
        // Remembers the time, as another save may change LastSaveTime before the pause can be measured.
        saveTimeBeforePause ??= chronometer.LastSaveTime;
        CheckPause();
    }

    public JSONNode GenerateSaveData() => JSONNode.Of(
        (SessionCountKey, sessionCount.ToString()), (StartVersionKey, StartVersion));

    public void PrepareFromSave(JSONNode saveData)
    {
        if (!saveData.IsAbsent())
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
        chronometer = featureStorage.Chronometer();
        vorn = featureStorage.Vorn();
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

    /// <summary>Starts a new session if the player was away for long enough.</summary>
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
