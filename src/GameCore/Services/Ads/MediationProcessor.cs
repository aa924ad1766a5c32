/*
 * Runs the cycle of loading, showing and reloading ads on the platform's ad service. Init has to
 * succeed first; until then, loads and availability checks give false. Load shares one running
 * task per kind, Attempt does the work and passes a failure to Retry, and Show starts the next
 * load as soon as an ad has closed. Failure codes of rewarded ads are cached until an analytics
 * adapter is there to take them.
 */
using Tarrowind.Ads.Analytics;
using Tarrowind.Engine.Hosting;
using Tarrowind.GameCore;

namespace Tarrowind.Ads;

/// <summary>Keeps an ad of each kind loaded, and shows it.</summary>
/// <param name="interstitialUnitId">Empty for a game without interstitials.</param>
internal sealed class MediationProcessor(Stage stage, string rewardedUnitId, string interstitialUnitId)
{
    private const string LogTag = "MediationProcessor";
    private const float RetrySeconds = 3, LoadSeconds = 30;

    /// <summary>Loading failures with this code aren't reported to analytics.</summary>
    private const int UnreportedCode = -103;

    private readonly List<long> errorsCache = [];
    /// <summary>
    /// The latest load of a kind stays here after it ends, so an entry alone doesn't mean that a
    /// load is running.
    /// </summary>
    private readonly Dictionary<AdKind, Task<bool>> loads = [];
    private readonly HashSet<AdKind> retrying = [];
    private IAnalyticsAdapter? analyticsAdapter;
    private bool isInitialized, isShowing;

    public event Block<bool>? OnRewardedAdIsReady;

    private IAds Service => stage.Platform.Ads;

    /// <summary>
    /// One flag serves both kinds: while an interstitial is showing, a loaded rewarded ad isn't
    /// ready either.
    /// </summary>
    public bool IsReady(AdKind kind) => isInitialized && !isShowing && Service.IsReady(kind, UnitOf(kind));

    public async Task Init(string sdkKey, bool loadAdsOnInit)
    {
        var started = await Replies.Caught(() => Service.Initialize(sdkKey));
        isInitialized = started.Succeeded;
        if (!isInitialized || !loadAdsOnInit)
            return;
        Reload(AdKind.Interstitial);
        Reload(AdKind.Rewarded);
    }

    public void InjectAnalyticsAdapter(IAnalyticsAdapter? adapter)
    {
        analyticsAdapter = adapter;
        ReportCachedErrors();
    }

    /// <summary>Callers share a load that is in progress. A failed load is repeated until one succeeds.</summary>
    /// <returns>Whether the first attempt brought an ad.</returns>
    public Task<bool> Load(AdKind kind)
    {
        if (!isInitialized || (kind == AdKind.Interstitial && interstitialUnitId == ""))
            return Task.FromResult(false);
        if (IsReady(kind))
            return Task.FromResult(true);
        // Only an unfinished load is shared; one that has ended is replaced by a new attempt. The
        // task ends with its own attempt, as retries run as separate loads.
        return loads.GetValueOrDefault(kind) is { IsCompleted: false } underWay ? underWay : loads[kind] = Attempt(kind);
    }

    /// <summary>If no ad is loaded, replies as if the player had skipped one.</summary>
    public async Task<Reply<AdView>> ShowRewardedAd() =>
        IsReady(AdKind.Rewarded) ? await Show(AdKind.Rewarded, "Fail display event rewarded") : new AdView();

    /// <summary>
    /// Unlike a missing rewarded ad, a missing interstitial is a failure: Unknown if the game has
    /// no unit for it, NoAds if none is ready.
    /// </summary>
    public async Task<Reply<AdView>> ShowInterstitial() =>
        interstitialUnitId == "" ? Failure.Unknown
        : IsReady(AdKind.Interstitial) ? await Show(AdKind.Interstitial, "Error display interstitial")
        : AdsManager.NoAds;

    private static string NameOf(AdKind kind) => kind == AdKind.Rewarded ? "Rewarded ad" : "Interstitial";

    private static void LogRewarded(AdView view)
    {
        Logger.Log(LogTag, "Rewarded ad displayed.");
        if (view.WasClicked)
            Logger.Log(LogTag, "Rewarded ad clicked.");
        if (view.EarnedReward)
            Logger.Log(LogTag, "Rewarded ad received reward.");
        Logger.Log(LogTag, "Rewarded ad dismissed.");
    }

    private string UnitOf(AdKind kind) => kind == AdKind.Rewarded ? rewardedUnitId : interstitialUnitId;

    private async Task<Reply<AdView>> Show(AdKind kind, string failMessage)
    {
        isShowing = true;
        var view = await Replies.Caught(() => Service.Show(kind, UnitOf(kind)));
        // Cleared before Reload, since IsReady gives false while it is set, and Reload would then
        // announce that no ad is ready without having asked the service.
        isShowing = false;
        if (!view.Succeeded)
            Logger.Log(LogTag, $"{NameOf(kind)} failed to display with error code: {view.Code}.");
        else if (kind == AdKind.Interstitial)
            Logger.Log(LogTag, "Interstitial dismissed");
        else
            LogRewarded(view.Value);
        Reload(kind);
        // Keeps the service's error code but replaces its message with the caller's.
        return view.Succeeded ? view : new Failure(view.Code, failMessage);
    }

    private void Reload(AdKind kind)
    {
        // Listeners hear false only if no ad is ready. If one is, Load returns without an attempt,
        // and no event with true would follow to correct it.
        if (kind == AdKind.Rewarded && !IsReady(kind))
            OnRewardedAdIsReady.SafeInvoke(false);
        Load(kind).Forget();
    }

    private async Task<bool> Attempt(AdKind kind)
    {
        var loaded = await stage.Unloading.BlockUnload(stage.Within(LoadSeconds, () => Service.Load(kind, UnitOf(kind))));
        if (loaded.Succeeded)
        {
            if (kind == AdKind.Rewarded)
                OnRewardedAdIsReady.SafeInvoke(true);
            Logger.Log(LogTag, kind == AdKind.Rewarded ? "Rewarded ad loaded" : "Interstitial loaded.");
            return true;
        }

        Logger.Log(LogTag, $"{NameOf(kind)} failed to load with error code: {loaded.Code}.");
        // Only codes of rewarded ads are cached, because ReportCachedErrors sends them all with
        // the rewarded unit's ID.
        if (kind == AdKind.Rewarded && loaded.Code != UnreportedCode)
            errorsCache.Add(loaded.Code);
        ReportCachedErrors();
        Retry(kind).Forget();
        return false;
    }

    /// <summary>Loads again after a few seconds of real time, unless a retry is already waiting.</summary>
    private async Task Retry(AdKind kind)
    {
        if (!retrying.Add(kind))
            return;
        await stage.DelayReal(RetrySeconds);
        // Cleared before Reload, so that if the new load fails too, even at once, its own Retry
        // isn't turned away, which would end the chain.
        retrying.Remove(kind);
        Reload(kind);
    }

    /// <summary>
    /// Runs after a failed load and when an adapter is injected, so codes from before the injection
    /// are sent late, not lost. Clearing the cache keeps a code from being sent twice.
    /// </summary>
    private void ReportCachedErrors()
    {
        if (analyticsAdapter == null)
            return;
        foreach (var code in errorsCache)
            analyticsAdapter.MediationFailLoad(rewardedUnitId, (int)code);
        errorsCache.Clear();
    }
}
