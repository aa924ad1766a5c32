namespace Tarrowind.Bulwarth.World.Ads;

/// <summary>Places that show rewarded ads, spelt as in the analytics.</summary>
public enum AdsSource
{
    x2_wave = 0,
    x2_mine = 1,
    lifes = 2,
}

/// <summary>Shows the game's ads. There are none before <see cref="Connect"/>.</summary>
public sealed class AdsManager(IShoppingState shoppingState)
{
    private AdsFeature? adsFeature;

    /// <summary>Subscribe after <see cref="Connect"/>: earlier subscriptions are ignored.</summary>
    public event Block<bool>? OnRewardedAdIsReady
    {
        add => adsFeature?.OnRewardedAdIsReady += value;
        remove => adsFeature?.OnRewardedAdIsReady -= value;
    }

    /// <summary>Whether to offer a rewarded ad. Always true for subscribers. Cheap enough to check every frame.</summary>
    public bool IsRewardedAdsAvailable => adsFeature is { IsRewardedAdsAvailable: true } || shoppingState.IsHaveSubscription;

    public bool IsInterstitialAdsAvailable => adsFeature is { IsInterstitialAdsAvailable: true };

    /// <param name="feature">Null if ads are switched off.</param>
    public void Connect(AdsFeature? feature) => adsFeature = feature;

    public async Task<Reply<AdView>> ShowRewardedAds(AdsSource source) =>
        adsFeature == null ? Failure.Unknown : await adsFeature.ShowRewarded(source.ToString());

    /// <summary>Not used by this game.</summary>
    public async Task<Reply<AdView>> ShowInterstitial(string source) =>
        adsFeature == null ? Failure.Unknown : await adsFeature.ShowInterstitial(source);

    public void TryToLoadRewardedAds() => adsFeature?.TryToLoadRewardedAds();

    public void TryToLoadInterstitialAds() => adsFeature?.TryToLoadInterstitialAds();
}
