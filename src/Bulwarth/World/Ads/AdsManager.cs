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

/// <summary>The game's way to ads. Until it is connected, as in a simulated game, there are none.</summary>
public sealed class AdsManager(IShoppingState shoppingState)
{
    private AdsFeature? adsFeature;

    /// <summary>Always for a subscriber, whose request still goes to the networks. Cheap enough for every frame.</summary>
    public bool IsRewardedAdsAvailable => adsFeature is { IsRewardedAdsAvailable: true } || shoppingState.IsHaveSubscription;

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
}
