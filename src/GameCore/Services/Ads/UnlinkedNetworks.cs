/*
 * Lets networks that can't supply ads stand beside the others as ordinary modules. The shared base
 * class answers availability checks with false and requests to show an ad with a finished NoAds
 * reply, and it does nothing on loading. The sealed classes add the network's name and its
 * identifiers, mostly read from the section once, at construction.
 */
namespace Tarrowind.Ads;

/// <summary>A network that the parameters file may name, but whose library is not part of the game. It never has an ad.</summary>
public abstract class UnlinkedAdsNetModule(JSONNode section, string name) : AdsNetModule(section, name)
{
    public override bool IsRewardedAvailable => false;

    public override bool IsInterstitialAvailable => false;

    public override Task<Reply<AdView>> ShowRewarded() => Task.FromResult<Reply<AdView>>(AdsManager.NoAds);

    public override Task<Reply<AdView>> ShowInterstitial() => Task.FromResult<Reply<AdView>>(AdsManager.NoAds);

    public override void TryToLoadRewardedAds() { }

    public override void TryToLoadInterstitialAds() { }

    /// <summary>
    /// Activate still sets Activated after this, so an enabled network counts as activated though
    /// nothing was started.
    /// </summary>
    protected override void ProcessActivate() { }
}

/// <summary>
/// The key comes from the caller here, while the other networks read their values from their
/// section.
/// </summary>
public sealed class NetworkAAdsNetModule(JSONNode section, string sdkKey) : UnlinkedAdsNetModule(section, "network_a")
{
    public string SdkKey => sdkKey;
}

public sealed class NetworkBAdsNetModule(JSONNode section) : UnlinkedAdsNetModule(section, "network_b")
{
    public string? AdId { get; } = section["network_b_android_ad_id"].Text;
}

/// <summary>
/// Reads the same key names as MediationModule, but from the section it is given.
/// </summary>
public sealed class NetworkCAdsNetModule(JSONNode section) : UnlinkedAdsNetModule(section, "network_c")
{
    public string? RewardedId { get; } = section["rewarded_placement_id_android"].Text;

    public string? InterstitialId { get; } = section["interstitial_placement_id_android"].Text;
}

public sealed class NetworkDAdsNetModule(JSONNode section) : UnlinkedAdsNetModule(section, "network_d")
{
    public string? AppKey { get; } = section["app_key"].Text;
}

public sealed class NetworkEAdsNetModule(JSONNode section) : UnlinkedAdsNetModule(section, "network_e")
{
    public string? AppId { get; } = section["android_app_id"].Text;

    public string? RewardedId { get; } = section["android_reward_ad_unit_id"].Text;

    public string? InterstitialId { get; } = section["android_interstitial_ad_unit_id"].Text;
}

public sealed class NetworkFAdsNetModule(JSONNode section) : UnlinkedAdsNetModule(section, "network_f")
{
    public string? RewardedId { get; } = section["rewarded_placement_id"].Text;

    public string? InterstitialId { get; } = section["interstitial_placement_id"].Text;
}
