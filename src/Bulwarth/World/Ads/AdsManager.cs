namespace Tarrowind.Bulwarth.World.Ads;

/// <summary>The places that show rewarded ads, spelt as the analytics know them.</summary>
public enum AdsSource
{
    x2_wave = 0,
    x2_mine = 1,
    lifes = 2,
}

public enum AdOutcome
{
    /// <summary>The reward is earned.</summary>
    Watched,
    Skipped,
    Failed,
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

    public Task<AdOutcome> Watch(AdsSource source)
    {
        var outcome = new TaskCompletionSource<AdOutcome>(TaskCreationOptions.RunContinuationsAsynchronously);
        ShowRewardedAds(
            () => outcome.SetResult(AdOutcome.Watched),
            () => outcome.SetResult(AdOutcome.Skipped),
            (_, _) => outcome.SetResult(AdOutcome.Failed),
            source.ToString());
        return outcome.Task;
    }

    /// <summary>Ends in exactly one of the callbacks.</summary>
    public void ShowRewardedAds(Block? onSuccess, Block? onSkip, FailBlock? onFail, string source)
    {
        if (adsFeature == null)
            onFail.SafeInvoke();
        else
            adsFeature.ShowRewarded(null, _ => onSuccess.SafeInvoke(), onSkip, null, onFail, source);
    }

    /// <summary>No place in the game shows one. After a network's failure to display it, both callbacks are called.</summary>
    public void ShowInterstitial(Block? onSuccess, FailBlock? onFail, string source)
    {
        if (adsFeature == null)
            onFail.SafeInvoke();
        else
            adsFeature.ShowInterstitial(null, _ => onSuccess.SafeInvoke(), null, onFail, source);
    }

    public void TryToLoadRewardedAds() => adsFeature?.TryToLoadRewardedAds();

    public void TryToLoadInterstitialAds() => adsFeature?.TryToLoadInterstitialAds();
}
