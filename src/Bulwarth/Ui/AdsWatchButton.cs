namespace Tarrowind.Bulwarth.UI;

/// <summary>Shows a rewarded ad, one at a time. While none is loaded it shows a spinner, and a tap says why.</summary>
public sealed class AdsWatchButton : Row, IUpdate
{
    private readonly AdsManager adsManager;
    private readonly AdsSource source;
    private readonly Action<Reply<AdView>> ended;
    private readonly Tooltip bubble;

    /// <summary>An ad has failed. The bubble that says so stays, even if the next ad is loaded meanwhile.</summary>
    private bool hasFailed;

    /// <param name="ended">Called when an ad has ended or failed, unless the button is hidden by then.</param>
    public AdsWatchButton(AdsManager adsManager, AdsSource source, Phrase text, Action<Reply<AdView>> ended)
    {
        this.adsManager = adsManager;
        this.source = source;
        this.ended = ended;
        Btn = Add(new Button(text, () => WatchAd().Forget()) { Icon = Sprites.Icons.Film });
        bubble = Add(new Tooltip(Texts.BattleRewardNoAds)
        {
            Floating = true, Active = false,
            Anchor = Anchor.Top with { Pivot = new Vector2(0.5f, 0) }, Position = new Vector2(0, 10),
        });
    }

    /// <summary>The button to press. Exposed so that screens can set its size and look.</summary>
    public Button Btn { get; }

    /// <summary>Whether an ad is running. The button must stay visible until it ends, or the reward is lost.</summary>
    public bool IsWatching { get; private set; }

    public void Update()
    {
        var isLoading = !IsWatching && !adsManager.IsRewardedAdsAvailable;
        if (Btn.IsLoading && !isLoading && !hasFailed)
            bubble.Active = false;
        Btn.IsLoading = isLoading;
    }

    public void OnNotAvailable()
    {
        bubble.Appear();
        Stage.Sound.Play(Sounds.Denied);
    }

    protected override void OnDisabled() => bubble.Active = false;

    private async Task WatchAd()
    {
        if (IsWatching)
            return;
        hasFailed = false;
        if (!adsManager.IsRewardedAdsAvailable)
        {
            OnNotAvailable();
            return;
        }

        IsWatching = true;
        var ad = await adsManager.ShowRewardedAds(source);
        IsWatching = false;
        if (!IsRunning)
            return;
        hasFailed = !ad.Succeeded;
        if (hasFailed)
            OnNotAvailable();
        ended(ad);
    }
}
