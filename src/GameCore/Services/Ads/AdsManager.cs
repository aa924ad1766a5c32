/*
 * Chooses a network for each ad and counts the views. The constructor looks up the country's
 * distributions, collects the networks that the rewarded one allows and starts to activate them. A
 * show request goes to FirstReady, which walks the names that Prioritize puts into the shared
 * nameBuffer; the chosen module shows the ad, and the outcome goes to AnalyticsAdapter. If no
 * network is ready, loading starts and the caller gets NoAds. Because the buffer is shared, calls
 * from several threads mustn't overlap.
 */
using Tarrowind.Ads.Analytics;
using Tarrowind.GameCore.Adapters.AppTracking;

namespace Tarrowind.Ads;

/// <summary>Asks the networks for an ad in a random order, shows the first one found, and reports every step.</summary>
public sealed class AdsManager
{
    internal static readonly Failure NoAds = new((long)AdsFailCodes.NoAds, "No ads for show");

    private const string NoDistributionMessage = "No distribution for show", Unknown = "unknown", ViewCounterKey = "vw_cntr";

    private static readonly Failure noDistribution = new((long)AdsFailCodes.NoDistribution, NoDistributionMessage);

    private readonly Distribution? rewardedDistribution, interstitialDistribution;

    /// <summary>The networks that may show rewarded ads. Interstitials come only from these networks.</summary>
    private readonly Dictionary<string, AdsNetModule> modulesByName;

    /// <summary>
    /// Refilled by each call of Prioritize, so a returned list is valid only until the next call.
    /// </summary>
    private readonly List<string> nameBuffer = new(Distribution.MaxSupportedAdsCount);
    private long viewCounter;

    public AdsManager(AdsDefaults defaults, string country, IAppTrackingStatusProvider appTrackingStatusProvider)
    {
        rewardedDistribution = defaults.GetRewardedDistribution(country);
        interstitialDistribution = defaults.GetInterstitialDistribution(country);
        // Without a rewarded distribution this is empty, so no interstitial is found either. Two
        // modules with the same name would make ToDictionary throw.
        modulesByName = defaults.GetModulesForDistribution(rewardedDistribution).ToDictionary(static module => module.Name);
        if (GetModuleByName(MediationModule.Key) is MediationModule mediation)
            mediation.OnRewardedAdIsReady += isReady => OnRewardedAdIsReady.SafeInvoke(isReady);
        // Not awaited: while the tracking status is pending, the constructor returns with networks
        // that aren't activated yet.
        ActivateModules(appTrackingStatusProvider).Forget();
    }

    public event Block<bool>? OnRewardedAdIsReady;

    /// <summary>Null until the game has connected to the framework.</summary>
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

    /// <summary>Rewarded ads that were watched to the end, and all interstitials shown.</summary>
    public long ViewCounter
    {
        get => viewCounter;
        set
        {
            // Reports only on reaching 10, 20 or 30: going from 9 to 10 does, but going from 10 to
            // 11 or setting 10 again doesn't.
            if (value != viewCounter && (viewCounter = value) is 10 or 20 or 30)
                AnalyticsAdapter.AdsWatched(value);
        }
    }

    public bool IsRewardedAdsAvailable => FirstReady(AdKind.Rewarded) != null;

    public bool IsInterstitialAdsAvailable => FirstReady(AdKind.Interstitial) != null;

    public AdsNetModule? GetModuleByName(string name) => modulesByName.GetValueOrDefault(name);

    /// <param name="source">Where in the game the ad was requested.</param>
    public async Task<Reply<AdView>> ShowRewarded(string? source)
    {
        AnalyticsAdapter.AdsRewRequest(string.IsNullOrEmpty(source) ? Unknown : source);
        if (rewardedDistribution == null)
        {
            AnalyticsAdapter.AdsRewError(NoDistributionMessage, Unknown);
            return noDistribution;
        }

        // Draws a new order, so the network can differ from the one that made
        // IsRewardedAdsAvailable true.
        if (FirstReady(AdKind.Rewarded) is not { Name: var platform } module)
        {
            AnalyticsAdapter.AdsRewNoTapNReload();
            // Starts loading for a later request; this one fails without waiting.
            TryToLoadRewardedAds();
            return NoAds;
        }

        AnalyticsAdapter.AdsRewStart(platform);
        var ad = await module.ShowRewarded();
        // A click is independent of the outcome, so it is reported in addition to the error, skip
        // or view below.
        if (ad.Value.WasClicked)
            AnalyticsAdapter.AdsRewClick(platform);
        if (ad.Failure is { } failure)
            AnalyticsAdapter.AdsRewError(Describe(failure), platform);
        else if (!ad.Value.EarnedReward)
            AnalyticsAdapter.AdsRewSkip(platform);
        else
        {
            // Uses the property, not the field, so that a tenth view also sends AdsWatched, ahead
            // of AdsRewView.
            ViewCounter++;
            AnalyticsAdapter.AdsRewView(platform);
            AnalyticsAdapter.AdsView(platform);
        }

        // A skipped ad is still a reply without a failure, so callers must check EarnedReward
        // before they give anything.
        return ad;
    }

    /// <summary>Shows an interstitial if a network has one. Callers should continue either way.</summary>
    public async Task<Reply<AdView>> ShowInterstitial(string? source)
    {
        AnalyticsAdapter.AdsIntRequest(string.IsNullOrEmpty(source) ? Unknown : source);
        if (interstitialDistribution == null)
        {
            AnalyticsAdapter.AdsIntError(NoDistributionMessage, Unknown);
            return noDistribution;
        }

        if (FirstReady(AdKind.Interstitial) is not { Name: var platform } module)
        {
            AnalyticsAdapter.AdsIntNo();
            TryToLoadInterstitialAds();
            return NoAds;
        }

        AnalyticsAdapter.AdsIntStart(platform);
        var ad = await module.ShowInterstitial();
        // Has no branch for skipping, unlike rewarded ads: each show without a failure counts as a
        // view.
        if (ad.Failure is { } failure)
            AnalyticsAdapter.AdsIntError(Describe(failure), platform);
        else
        {
            ViewCounter++;
            AnalyticsAdapter.AdsIntView(platform);
            AnalyticsAdapter.AdsView(platform);
        }

        return ad;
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
        // Sets the field and not ViewCounter, so a restored count of 10 isn't reported again. An
        // absent node leaves the count as it is.
        if (!node.IsAbsent())
            viewCounter = node[ViewCounterKey].AsLong();
    }

    public JSONNode ToJson() => JSONNode.Of((ViewCounterKey, viewCounter));

    private static string Describe(Failure failure) => $"Code: {failure.Code}; Message: {failure.Message}";

    private async Task ActivateModules(IAppTrackingStatusProvider tracking)
    {
        // If the status allows ads or the player was asked earlier, all networks load on
        // activation; otherwise those with ManualFirstAdLoading are activated without loading.
        var wasAsked = (await tracking.GetStatusAsync()).CanLoadAds() || tracking.AuthorizationRequestedEarlier;
        foreach (var module in modulesByName.Values)
            module.Activate(loadAdsOnActivation: wasAsked || !module.ManualFirstAdLoading);
    }

    /// <summary>
    /// Starts all loads together and waits for the slowest. Networks without
    /// ISupportsAsyncAdLoading are left out, so with only those the result is false.
    /// </summary>
    private async Task<bool> LoadAll(AdKind kind, Func<ISupportsAsyncAdLoading, Task<bool>> load) =>
        (await Task.WhenAll(Ordered(kind).OfType<ISupportsAsyncAdLoading>().Select(load))).Contains(true);

    /// <summary>Allocates nothing, as buttons call it in every frame.</summary>
    private AdsNetModule? FirstReady(AdKind kind)
    {
        // Skips names without a module, such as disabled networks or those that only the
        // interstitial distribution lists. The availability checks mustn't lead back to
        // Prioritize, as changing the buffer would make this loop throw.
        foreach (var name in Prioritize(kind))
            if (GetModuleByName(name) is { } module
                && (kind == AdKind.Rewarded ? module.IsRewardedAvailable : module.IsInterstitialAvailable))
                return module;
        return null;
    }

    /// <summary>
    /// Copies the modules into a new list, so a load that calls back into this class can refill the
    /// buffer while the caller still iterates.
    /// </summary>
    private List<AdsNetModule> Ordered(AdKind kind) => [.. Prioritize(kind).Select(GetModuleByName).OfType<AdsNetModule>()];

    private List<string> Prioritize(AdKind kind)
    {
        nameBuffer.Clear();
        (kind == AdKind.Rewarded ? rewardedDistribution : interstitialDistribution)?.PrioritizeAds(nameBuffer);
        return nameBuffer;
    }
}
