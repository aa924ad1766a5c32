using Tarrowind.GameCore.Ui.Screens;

namespace Tarrowind.GameCore.Ui.Notifications;

/// <summary>
/// Slides the banner in and, two seconds later, out again. It runs in real time, even while the game is paused.
/// </summary>
public sealed class NotificationController : Widget
{
    private const float SlideSeconds = 0.2f, ShownSeconds = 2, FreeAfterSeconds = 0.4f, Hidden = 14;

    /// <summary>Distance from the upper edge: below the game's counters or, while a page is open, over its title.</summary>
    private const float BelowCounters = 44, OverTitle = 3;

    private Banner? banner;

    public NotificationController() => Anchor = Anchor.Fill;

    /// <summary>Raised when the next notification can be shown.</summary>
    public event Action? OnFree;

    public bool IsBusy => banner != null;

    /// <summary>Tells whether a page is open.</summary>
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
        // Lets the next notification in, even if other code destroys this banner.
        banner.Own(Disposable.Create(Free));
        banner.Anchor = Anchor.Top;
        banner.Position = new Vector2(0, banner.Height + Hidden);
        var top = Pages is { HasOpenedPanels: true } ? OverTitle : BelowCounters;
        banner.SlideToY(-top, SlideSeconds).With(Ease.OutQuad).InRealTime();
        banner.Later(ShownSeconds, () => Hide(FreeAfterSeconds)).InRealTime();
    }

    /// <summary>Slides the banner out at once, if there is one.</summary>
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
