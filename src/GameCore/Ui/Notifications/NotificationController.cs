using Tarrowind.GameCore.Ui.Screens;

namespace Tarrowind.GameCore.Ui.Notifications;

/// <summary>Where the banner slides in, waits for two seconds and slides out again, whatever the game's time does.</summary>
public sealed class NotificationController : Widget
{
    private const float SlideSeconds = 0.2f, ShownSeconds = 2, FreeAfterSeconds = 0.4f, Hidden = 14;

    /// <summary>From the upper edge: leaves the game's counters in sight, and hides no more of a page than its title.</summary>
    private const float BelowCounters = 44, OverTitle = 3;

    private Banner? banner;

    public NotificationController() => Anchor = Anchor.Fill;

    /// <summary>The next notification may come.</summary>
    public event Action? OnFree;

    public bool IsBusy => banner != null;

    /// <summary>The pages that may be open.</summary>
    public ICoreScreensSystem? Pages { get; set; }

    public void ShowNotification(Notification notification)
    {
        if (IsBusy)
            return;
        banner = Add(notification.Type switch
        {
            NotificationType.Positive => Banner.Success(notification.Message),
            NotificationType.Warning => Banner.Error(notification.Message),
            _ => Banner.Info(notification.Message),
        });
        Stage.Sound.Play(notification.Type == NotificationType.Warning ? Sounds.BannerError : Sounds.Banner);
        // Also when it is destroyed from outside.
        banner.Own(Disposable.Create(Free));
        banner.Anchor = Anchor.Top;
        banner.Position = new Vector2(0, banner.Height + Hidden);
        var top = Pages is { HasOpenedPanels: true } ? OverTitle : BelowCounters;
        banner.SlideToY(-top, SlideSeconds).With(Ease.OutQuad).InRealTime();
        banner.Later(ShownSeconds, () => Hide(FreeAfterSeconds)).InRealTime();
    }

    /// <summary>Slides out what is shown, without waiting for its time.</summary>
    public void ForceFinishNotification()
    {
        banner?.KillTweens();
        Hide(SlideSeconds);
    }

    private void Hide(float freeAfter)
    {
        if (banner is not { } leaving)
            return;
        leaving.SlideToY(leaving.Height + Hidden, SlideSeconds).With(Ease.OutQuad).InRealTime();
        leaving.Later(freeAfter, leaving.Destroy).InRealTime();
    }

    private void Free()
    {
        banner = null;
        if (!IsGone)
            OnFree?.Invoke();
    }
}
