/*
 * Passes the calls of the ads manager on to a MediationProcessor, which holds the state of loading
 * and showing. Activation starts the processor's Init without waiting for it, so the module counts
 * as activated before the service is ready; until then, availability checks and loads give false.
 * The void load methods start the same loads as the async ones and drop the result.
 */
using Tarrowind.Engine.Hosting;

namespace Tarrowind.Ads;

/// <summary>The only network that has ads: the platform's mediation service.</summary>
public sealed class MediationModule(JSONNode section, Stage stage) : AdsNetModule(section, Key), ISupportsAsyncAdLoading
{
    public const string Key = "mediation";

    private readonly string sdkKey = section["sdk_key"].TextOr("");

    private readonly MediationProcessor processor = new(
        stage,
        section["rewarded_placement_id_android"].TextOr(""),
        section["interstitial_placement_id_android"].TextOr(""));

    /// <summary>
    /// Handlers attach to the processor's event directly, so this module holds no list of its own.
    /// </summary>
    public event Block<bool>? OnRewardedAdIsReady
    {
        add => processor.OnRewardedAdIsReady += value;
        remove => processor.OnRewardedAdIsReady -= value;
    }

    public override bool IsRewardedAvailable => processor.IsReady(AdKind.Rewarded);

    public override bool IsInterstitialAvailable => processor.IsReady(AdKind.Interstitial);

    public override Task<Reply<AdView>> ShowRewarded() => processor.ShowRewardedAd();

    public override Task<Reply<AdView>> ShowInterstitial() => processor.ShowInterstitial();

    public override void TryToLoadRewardedAds() => TryToLoadRewardedAdsAsync().Forget();

    public override void TryToLoadInterstitialAds() => TryToLoadInterstitialAdsAsync().Forget();

    public Task<bool> TryToLoadRewardedAdsAsync() => processor.Load(AdKind.Rewarded);

    public Task<bool> TryToLoadInterstitialAdsAsync() => processor.Load(AdKind.Interstitial);

    public override void InjectAnalyticsAdapter(IAnalyticsAdapter? adapter) => processor.InjectAnalyticsAdapter(adapter);

    /// <summary>
    /// Activate sets LoadAdsOnActivation before it calls this, so the flag is up to date here.
    /// </summary>
    protected override void ProcessActivate() => processor.Init(sdkKey, LoadAdsOnActivation).Forget();
}
