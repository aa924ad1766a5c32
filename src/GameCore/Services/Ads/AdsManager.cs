using Tarrowind.Ads.Analytics;
using Tarrowind.GameCore.Adapters.AppTracking;

namespace Tarrowind.Ads;

/// <summary>Shows each ad through the first network of a freshly drawn order that has one, and reports every step.</summary>
public sealed class AdsManager
{
    internal const string NoAdsMessage = "No ads for show";

    private const string NoDistributionMessage = "No distribution for show", Unknown = "unknown", ViewCounterKey = "vw_cntr";

    private readonly Distribution? rewardedDistribution, interstitialDistribution;

    /// <summary>Those that the rewarded distribution allows. They serve the interstitials too.</summary>
    private readonly Dictionary<string, AdsNetModule> modulesByName;

    private readonly List<string> nameBuffer = new(Distribution.MaxSupportedAdsCount);
    private long viewCounter;

    public AdsManager(AdsDefaults defaults, string country, IAppTrackingStatusProvider appTrackingStatusProvider)
    {
        rewardedDistribution = defaults.GetRewardedDistribution(country);
        interstitialDistribution = defaults.GetInterstitialDistribution(country);
        modulesByName = defaults.GetModulesForDistribution(rewardedDistribution).ToDictionary(static module => module.Name);
        if (GetModuleByName(MediationModule.Key) is MediationModule mediation)
            mediation.OnRewardedAdIsReady += isReady => OnRewardedAdIsReady.SafeInvoke(isReady);
        ActivateModules(appTrackingStatusProvider).Forget();
    }

    public event Block<bool>? OnRewardedAdIsReady;

    /// <summary>An ad was seen to its end. Raised before its caller hears of it.</summary>
    public event Block<AdKind>? Viewed;

    /// <summary>None until the game has connected.</summary>
    public IAnalyticsAdapter? AnalyticsAdapter
    {
        get;
        set
        {
            field = value;
            foreach (var module in modulesByName.Values)
                module.InjectAnalyticsAdapter(value);
        }
    }

    /// <summary>Ads of both kinds that were seen to their end.</summary>
    public long ViewCounter
    {
        get => viewCounter;
        set
        {
            if (value != viewCounter && (viewCounter = value) is 10 or 20 or 30)
                AnalyticsAdapter.AdsWatched(value);
        }
    }

    public bool IsRewardedAdsAvailable => FirstReady(AdKind.Rewarded) != null;

    public bool IsInterstitialAdsAvailable => FirstReady(AdKind.Interstitial) != null;

    public AdsNetModule? GetModuleByName(string name) => modulesByName.GetValueOrDefault(name);

    public void ShowRewarded(
        Block<string>? onPlatformSelected, Block<string>? onSuccess, Block? onSkip, Block? onClick, FailBlock? onFail,
        string? source)
    {
        AnalyticsAdapter.AdsRewRequest(string.IsNullOrEmpty(source) ? Unknown : source);
        if (rewardedDistribution == null)
        {
            onFail.SafeInvoke((long)AdsFailCodes.NoDistribution, NoDistributionMessage);
            AnalyticsAdapter.AdsRewError(NoDistributionMessage, Unknown);
            return;
        }

        if (FirstReady(AdKind.Rewarded) is not { Name: var platform } module)
        {
            onFail.SafeInvoke((long)AdsFailCodes.NoAds, NoAdsMessage);
            AnalyticsAdapter.AdsRewNoTapNReload();
            TryToLoadRewardedAds();
            return;
        }

        onPlatformSelected.SafeInvoke(platform);
        AnalyticsAdapter.AdsRewStart(platform);
        module.ShowRewarded(
            () => CountView(AdKind.Rewarded, platform, onSuccess),
            onSkip + (() => AnalyticsAdapter.AdsRewSkip(platform)),
            onClick + (() => AnalyticsAdapter.AdsRewClick(platform)),
            onFail + ((code, message) => AnalyticsAdapter.AdsRewError(Describe(code, message), platform)));
    }

    /// <param name="onSuccess">Also follows the failure of a network to display the ad, which is then not counted.</param>
    public void ShowInterstitial(
        Block<string>? onPlatformSelected, Block<string>? onSuccess, Block? onClick, FailBlock? onFail, string? source)
    {
        AnalyticsAdapter.AdsIntRequest(string.IsNullOrEmpty(source) ? Unknown : source);
        if (interstitialDistribution == null)
        {
            onFail.SafeInvoke((long)AdsFailCodes.NoDistribution, NoDistributionMessage);
            AnalyticsAdapter.AdsIntError(NoDistributionMessage, Unknown);
            return;
        }

        if (FirstReady(AdKind.Interstitial) is not { Name: var platform } module)
        {
            onFail.SafeInvoke((long)AdsFailCodes.NoAds, NoAdsMessage);
            AnalyticsAdapter.AdsIntNo();
            TryToLoadInterstitialAds();
            return;
        }

        onPlatformSelected.SafeInvoke(platform);
        AnalyticsAdapter.AdsIntStart(platform);
        var hasFailed = false;
        module.ShowInterstitial(GoOn, onClick, Fail);

        void GoOn()
        {
            if (hasFailed)
                onSuccess.SafeInvoke(platform);
            else
                CountView(AdKind.Interstitial, platform, onSuccess);
        }

        void Fail(long code, string? message)
        {
            hasFailed = true;
            onFail.SafeInvoke(code, message);
            AnalyticsAdapter.AdsIntError(Describe(code, message), platform);
        }
    }

    public void TryToLoadRewardedAds() => Ordered(AdKind.Rewarded).ForEach(static module => module.TryToLoadRewardedAds());

    public void TryToLoadInterstitialAds() =>
        Ordered(AdKind.Interstitial).ForEach(static module => module.TryToLoadInterstitialAds());

    /// <returns>Whether any network has an ad afterwards.</returns>
    public Task<bool> TryToLoadRewardedAdsAsync() =>
        LoadAll(AdKind.Rewarded, static module => module.TryToLoadRewardedAdsAsync());

    public Task<bool> TryToLoadInterstitialAdsAsync() =>
        LoadAll(AdKind.Interstitial, static module => module.TryToLoadInterstitialAdsAsync());

    public void OnAppPaused()
    {
        foreach (var module in modulesByName.Values)
            module.OnAppPaused();
    }

    public void OnAppResumed()
    {
        foreach (var module in modulesByName.Values)
            module.OnAppResumed();
    }

    public void InitFromJson(JSONNode node)
    {
        if (node != null)
            viewCounter = node[ViewCounterKey].AsLong();
    }

    public JSONNode ToJson() => JSONNode.Of((ViewCounterKey, viewCounter));

    private static string Describe(long code, string? message) => $"Code: {code}; Message: {message}";

    private async Task ActivateModules(IAppTrackingStatusProvider tracking)
    {
        var wasAsked = (await tracking.GetStatusAsync()).CanLoadAds() || tracking.AuthorizationRequestedEarlier;
        foreach (var module in modulesByName.Values)
            module.Activate(loadAdsOnActivation: wasAsked || !module.ManualFirstAdLoading);
    }

    private void CountView(AdKind kind, string platform, Block<string>? onSuccess)
    {
        Viewed.SafeInvoke(kind);
        onSuccess.SafeInvoke(platform);
        ViewCounter++;
        if (kind == AdKind.Rewarded)
            AnalyticsAdapter.AdsRewView(platform);
        else
            AnalyticsAdapter.AdsIntView(platform);
        AnalyticsAdapter.AdsView(platform);
    }

    private async Task<bool> LoadAll(AdKind kind, Func<ISupportsAsyncAdLoading, Task<bool>> load) =>
        (await Task.WhenAll(Ordered(kind).OfType<ISupportsAsyncAdLoading>().Select(load))).Contains(true);

    /// <summary>Buttons ask in every frame, so this allocates nothing.</summary>
    private AdsNetModule? FirstReady(AdKind kind)
    {
        foreach (var name in Prioritize(kind))
            if (GetModuleByName(name) is { } module
                && (kind == AdKind.Rewarded ? module.IsRewardedAvailable : module.IsInterstitialAvailable))
                return module;
        return null;
    }

    private List<AdsNetModule> Ordered(AdKind kind) => [.. Prioritize(kind).Select(GetModuleByName).OfType<AdsNetModule>()];

    private List<string> Prioritize(AdKind kind)
    {
        nameBuffer.Clear();
        (kind == AdKind.Rewarded ? rewardedDistribution : interstitialDistribution)?.PrioritizeAds(nameBuffer);
        return nameBuffer;
    }
}
