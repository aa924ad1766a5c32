namespace Tarrowind.Ads;

public enum AdsFailCodes
{
    NoAds = -2,
    NoDistribution = -1,
    Undefined = 0,
    AdsNetError = 1,
}

public interface ISupportsAsyncAdLoading
{
    /// <returns>Whether an ad is ready.</returns>
    Task<bool> TryToLoadRewardedAdsAsync();

    Task<bool> TryToLoadInterstitialAdsAsync();
}

/// <summary>Adapts one ad network to the <see cref="AdsManager"/>.</summary>
/// <param name="section">The network's part of the parameters file. If the file has none, the network is off.</param>
public abstract class AdsNetModule(JSONNode section, string name)
{
    public string Name => name;

    public bool Enabled { get; } = !section.IsAbsent();

    /// <summary>Loads no ads at the start if the player hasn't been asked about tracking yet.</summary>
    public bool ManualFirstAdLoading { get; } = section["manual_first_loading"].AsBool();

    public bool Activated { get; private set; }

    public bool LoadAdsOnActivation { get; private set; }

    public abstract bool IsRewardedAvailable { get; }

    public abstract bool IsInterstitialAvailable { get; }

    public abstract Task<Reply<AdView>> ShowRewarded();

    public abstract Task<Reply<AdView>> ShowInterstitial();

    public abstract void TryToLoadRewardedAds();

    public abstract void TryToLoadInterstitialAds();

    public virtual void InjectAnalyticsAdapter(IAnalyticsAdapter? adapter) { }

    public virtual void OnAppPaused() { }

    public virtual void OnAppResumed() { }

    public void Activate(bool loadAdsOnActivation)
    {
        if (!Enabled || Activated)
            return;
        LoadAdsOnActivation = loadAdsOnActivation;
        ProcessActivate();
        Activated = true;
    }

    protected abstract void ProcessActivate();
}
