/*
 * Connects the ads manager to the game's clock, save and app events. Prepare builds the manager
 * from a parameters file and the device's country; from then on the members that show, load or
 * check ads pass their calls to it. The feature itself adds the time of the last show of each
 * kind, which stays in memory, while the manager's own state goes through GenerateSaveData and
 * PrepareFromSave.
 */
using Tarrowind.Ads;
using Tarrowind.GameCore.Features.AppTracking;
using Tarrowind.GameCore.Services.Ads;
using Tarrowind.GameCore.Services.KRGames;

namespace Tarrowind.GameCore.Services;

public sealed record AdsFeatureConfig : FeatureConfig
{
    public string ParamsFileName { get; init; } = "ads_params.json";

    public AdsSettings Settings { get; init; } = new();
}

/// <summary>Shows rewarded and interstitial ads. Until the feature has started, no ad is available.</summary>
public sealed class AdsFeature(GCBehaviour root, AdsFeatureConfig config)
    : Feature(FeatureDependencyType.Ads, "Ads Feature"), ICoreSaveable, IAppPauseListener, IAppResumeListener
{
    /// <summary>
    /// Seven days in seconds (7 × 86,400), the upper limit for both times since the last ad.
    /// </summary>
    public const long MaximumTimeBetweenAds = 604_800;

    private const string ManagerKey = "ads_mngr";

    private readonly Dictionary<AdKind, long> totalTimeOfLastShow = [];
    private AdsManager? manager;
    private ChronometerFeature? chronometerFeature;

    /// <summary>
    /// Passes on the signal of the mediation module only; an ad from another network becomes
    /// available without it, so check IsRewardedAdsAvailable too.
    /// </summary>
    public event Block<bool>? OnRewardedAdIsReady;

    public bool IsRewardedAdsAvailable => manager is { IsRewardedAdsAvailable: true };

    public bool IsInterstitialAdsAvailable => manager is { IsInterstitialAdsAvailable: true };

    /// <summary>Seconds. Ignores skipped ads, and those shown before the program was started.</summary>
    public long TimeSinceLastRewardedAdsShow => TimeSinceLast(AdKind.Rewarded);

    public long TimeSinceLastInterstitialAdsShow => TimeSinceLast(AdKind.Interstitial);

    /// <summary>
    /// Prepare takes app tracking, the chronometer, the core defaults and the parameters file from
    /// the storage, so their features are named here.
    /// </summary>
    public override IReadOnlyList<FeatureDependencyType> DependencyMask { get; } =
    [
        FeatureDependencyType.AppTracking, FeatureDependencyType.Chronometer, FeatureDependencyType.CoreDefaults,
        FeatureDependencyType.Vorn, FeatureDependencyType.VornFiles,
    ];

    public int Priority => 3;

    public string SaveKey => "ads";

    private long TotalTime => chronometerFeature?.TotalTime ?? 0;

    /// <param name="source">Where in the game the ad was requested, for analytics.</param>
    public async Task<Reply<AdView>> ShowRewarded(string? source)
    {
        var ad = manager == null ? AdsManager.NoAds : await manager.ShowRewarded(source);
        // Reads the clock after the ad has ended, and only for an earned reward, so a skipped or
        // failed ad leaves the earlier time in place.
        if (ad.Value.EarnedReward)
            totalTimeOfLastShow[AdKind.Rewarded] = TotalTime;
        return ad;
    }

    public async Task<Reply<AdView>> ShowInterstitial(string? source)
    {
        var ad = manager == null ? AdsManager.NoAds : await manager.ShowInterstitial(source);
        if (ad.Succeeded)
            totalTimeOfLastShow[AdKind.Interstitial] = TotalTime;
        return ad;
    }

    public void TryToLoadRewardedAds() => manager?.TryToLoadRewardedAds();

    public void TryToLoadInterstitialAds() => manager?.TryToLoadInterstitialAds();

    /// <summary>
    /// Needs the manager, so Prepare must have run before; the same holds for PrepareFromSave and
    /// the pause and resume handlers.
    /// </summary>
    public JSONNode GenerateSaveData() => JSONNode.Of((ManagerKey, manager!.ToJson()));

    public void PrepareFromSave(JSONNode saveData) => manager!.InitFromJson(saveData[ManagerKey]);

    void IAppPauseListener.OnAppPaused() => manager!.OnAppPaused();

    void IAppResumeListener.OnAppResumed() => manager!.OnAppResumed();

    protected override Task<Reply<Null>> Prepare(FeaturesInitOptions initOptions, IFeatureStorage featureStorage)
    {
        var stage = root.Stage;
        var coreDefaults = featureStorage.CoreDefaults();
        // Comes before the manager is built, because its constructor already starts to activate
        // the networks, which may load ads.
        if (stage.Platform.Ads is LocalAds standIn && initOptions.AlertsRoot is { } front)
            SampleAd.Serve(standIn, front, featureStorage.Alerts(), featureStorage.GetFeature<KRGamesFeature>());
        chronometerFeature = featureStorage.Chronometer();
        var parameters = featureStorage.VornFiles().JsonByName(config.ParamsFileName);
        manager = new AdsManager(
            new AdsDefaults(parameters, config.Settings, stage), stage.Platform.Device.Country, featureStorage.AppTracking());
        manager.OnRewardedAdIsReady += isReady => OnRewardedAdIsReady.SafeInvoke(isReady);
        // Until the game connects, the manager has no adapter; setting it also hands it to the
        // networks.
        coreDefaults.OnGameConnectedToCore += () => manager.AnalyticsAdapter = coreDefaults.AnalyticsAdapter;
        // The listeners are added after the manager is set, because both handlers use it without a
        // null check.
        root.AddAppPauseListener(this);
        root.AddAppResumeListener(this);
        return Ready;
    }

    /// <summary>
    /// A kind not yet shown in this run counts as shown at second -1: with a TotalTime of 100 the
    /// result is 101, and from 604,799 on it is the maximum.
    /// </summary>
    private long TimeSinceLast(AdKind kind) =>
        Math.Min(TotalTime - totalTimeOfLastShow.GetValueOrDefault(kind, -1), MaximumTimeBetweenAds);
}

public static class AdsFeatureExtensions
{
    /// <summary>Null when the feature is switched off.</summary>
    public static AdsFeature? Ads(this IFeatureStorage storage) => storage.GetFeature<AdsFeature>();
}
