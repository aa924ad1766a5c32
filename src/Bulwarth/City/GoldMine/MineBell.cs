/*
 * Switches between a button that asks for notifications and a picture of gold, of which exactly
 * one is active. OnPushAvailabilityChanged is the single place that sets both; it is reached from
 * the local feature's event, from OnEnabled and after a successful request.
 */
namespace Tarrowind.Bulwarth.City.UI.Controllers.GoldMine;

/// <summary>Offers a notification for the full mine. While notifications are on, it shows a heap of gold instead.</summary>
public sealed class MineBell : Widget
{
    private readonly LocalNotificationsFeature? local = KRGC.Features.LocalNotifications();
    private readonly RemoteNotificationsFeature? remote = KRGC.Features.RemoteNotifications();
    private readonly Picture hoard = new(Sprites.Mine.Hoard);
    private readonly Button pushButton;

    public MineBell() => Children =
    [
        hoard,
        pushButton = new Button(Texts.MinePush, () => RequestNotifications().Forget())
        {
            Look = ButtonLook.Wood, Icon = Sprites.Icons.Bell, Size = new Vector2(250, 40),
        },
    ];

    public async Task RequestNotifications()
    {
        // Remote authorization is requested only after local notifications were enabled, so a
        // refusal here ends the whole request and leaves the button in place.
        if (local == null || !local.EnableLocalNotification(isShowSettings: true))
            return;
        OnPushAvailabilityChanged(true);
        // The view has already changed by now, so a failed remote request only skips the token
        // refresh.
        if (remote != null && (await remote.RequestAuthorization(isShowSettings: false)).Succeeded)
            remote.TryRefreshToken();
    }

    protected override void OnEnabled()
    {
        local?.OnAvailableChanged += OnPushAvailabilityChanged;
        // Catches up with changes made while the widget was disabled and unsubscribed. Without the
        // local feature there is nothing to ask for, so null counts as true and the gold is shown.
        OnPushAvailabilityChanged(local?.Available ?? true);
    }

    protected override void OnDisabled() => local?.OnAvailableChanged -= OnPushAvailabilityChanged;

    private void OnPushAvailabilityChanged(bool enabled)
    {
        pushButton.Active = !enabled;
        hoard.Active = enabled;
    }
}
