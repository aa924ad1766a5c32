namespace Tarrowind.Bulwarth.World.Ads;

/// <summary>The places that show rewarded ads, spelt as the analytics know them.</summary>
public enum AdsSource
{
    x2_wave = 0,
    x2_mine = 1,
    lifes = 2,
}

/// <summary>Shows the game's ads. There are none until it is connected, as in a simulated game.</summary>
public sealed class AdsManager(IShoppingState shoppingState)
{
    private AdsFeature? adsFeature;

    /// <summary>Only what is added after <see cref="Connect"/> hears of it.</summary>
    public event Block<bool>? OnRewardedAdIsReady
    {
        add => adsFeature?.OnRewardedAdIsReady += value;
        remove => adsFeature?.OnRewardedAdIsReady -= value;
    }

    /// <summary>Always for a subscriber, whose request still goes to the networks. Cheap enough for every frame.</summary>
    public bool IsRewardedAdsAvailable => adsFeature is { IsRewardedAdsAvailable: true } || shoppingState.IsHaveSubscription;

    public bool IsInterstitialAdsAvailable => adsFeature is { IsInterstitialAdsAvailable: true };

    /// <param name="feature">None when the ads are switched off.</param>
    public void Connect(AdsFeature? feature) => adsFeature = feature;

    public async Task<Reply<AdView>> ShowRewardedAds(AdsSource source) =>
        adsFeature == null ? Failure.Unknown : await adsFeature.ShowRewarded(source.ToString());

    /// <summary>No place in the game shows one.</summary>
    public async Task<Reply<AdView>> ShowInterstitial(string source) =>
        adsFeature == null ? Failure.Unknown : await adsFeature.ShowInterstitial(source);

    public void TryToLoadRewardedAds() => adsFeature?.TryToLoadRewardedAds();

    public void TryToLoadInterstitialAds() => adsFeature?.TryToLoadInterstitialAds();
}
