namespace Tarrowind.GameCore.Ui.Notifications;

/// <summary>Shows notifications one after another in the banner at the top of the screen.</summary>
public sealed class NotificationsFeature() : Feature(FeatureDependencyType.Notifications, "Notifications Feature")
{
    /// <summary>The first one is on the screen, or will be as soon as there is a controller.</summary>
    private readonly List<Notification> notifications = [];
    private NotificationController? controller;

    /// <summary>Sets the controller that shows the banner.</summary>
    public void Inject(NotificationController controller)
    {
        if (this.controller != null)
            this.controller.OnFree -= ShowNext;
        this.controller = controller;
        controller.OnFree += ShowNext;
        ShowFirst();
    }

    /// <summary>
    /// Queues a message, unless it repeats the last one in the queue. If that one is already on the screen, it slides in again.
    /// </summary>
    public void ShowNotification(Notification notification)
    {
        if (notifications.Count > 0 && notifications[^1] == notification)
        {
            if (notifications.Count == 1 && controller is { IsBusy: true })
                controller.ForceFinishNotification();
            else
                notifications.RemoveAt(notifications.Count - 1);
        }

        notifications.Add(notification);
        ShowFirst();
    }

    private void ShowNext()
    {
        notifications.RemoveAt(0);
        ShowFirst();
    }

    private void ShowFirst()
    {
        if (notifications.Count > 0 && controller is { IsBusy: false })
            controller.ShowNotification(notifications[0]);
    }
}

public static class NotificationsFeatureExtensions
{
    public static NotificationsFeature Notifications(this IFeatureStorage storage) => storage.GetFeature<NotificationsFeature>()!;
}
