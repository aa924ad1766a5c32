using Tarrowind.Engine.Hosting;

namespace Tarrowind.GameCore.Services.Notifications;

public interface INotificationResponseObservable
{
    /// <summary>Raised when the player has opened the game through a notification, or later, when somebody subscribes.</summary>
    event Action<NotificationData>? OnNotificationResponded;
}

/// <summary>Reports the notifications that opened the game, each only once. Remote ones come first.</summary>
internal sealed class NotificationResponder : INotificationResponseObservable, IDisposable
{
    /// <summary>The system reports the notification a moment after the game has resumed.</summary>
    private const float SecondsAfterResume = 0.2f;

    private readonly HashSet<string> processedNotifications = [];
    private readonly Stage stage;
    private readonly LocalNotificationsFeature localNotifications;
    private readonly RemoteNotificationsFeature? remoteNotifications;
    private readonly IDisposable listening;
    private Action<NotificationData>? subscribers;

    public NotificationResponder(Stage stage, LocalNotificationsFeature local, RemoteNotificationsFeature? remote)
    {
        this.stage = stage;
        localNotifications = local;
        remoteNotifications = remote;
        listening = stage.Application.Listen(priority: 1, paused: OnAppPaused, resumed: () => OnAppResumed().Forget());
    }

    public event Action<NotificationData>? OnNotificationResponded
    {
        add
        {
            subscribers += value;
            ProcessPending();
        }
        remove => subscribers -= value;
    }

    /// <summary>Empty without subscribers, so that notifications are kept for the first subscriber.</summary>
    private IEnumerable<NotificationData> Current => subscribers == null
        ? []
        : new[] { remoteNotifications?.GetLastReceivedNotificationData(), localNotifications.GetLastRespondedNotificationData() }
            .OfType<NotificationData>();

    public void Dispose() => listening.Dispose();

    private void OnAppPaused() => processedNotifications.UnionWith(Current.Select(static data => data.Id));

    private async Task OnAppResumed()
    {
        if (subscribers == null)
            return;
        await stage.Delay(SecondsAfterResume);
        ProcessPending();
    }

    private void ProcessPending()
    {
        foreach (var data in Current)
            if (processedNotifications.Add(data.Id))
                subscribers?.Invoke(data);
    }
}
