/*
 * Stands in for a real platform so that the manager can run unchanged: notifications can be
 * created and filled in, but requests to show or cancel them have no effect.
 */
namespace Tarrowind.GameCore.Services.Notifications;

public sealed class InertGameNotification : IGameNotification
{
    public int? Id { get; set; }

    public string? Title { get; set; }

    public string? Body { get; set; }

    public string? Subtitle { get; set; }

    public string? Group { get; set; }

    public int? BadgeNumber { get; set; }

    public DateTime? DeliveryTime { get; set; }

    /// <summary>
    /// Since this stays false, the manager never saves these notifications and treats them as still
    /// queued each time the player leaves.
    /// </summary>
    public bool Scheduled => false;

    public string? SmallIcon { get; set; }

    public string? LargeIcon { get; set; }

    public NotificationUserData? Data { get; set; }
}

/// <summary>Does nothing. For systems without notifications, and for when they fail to start.</summary>
public sealed class InertNotificationPlatform : IGameNotificationsPlatform
{
    /// <summary>
    /// Handlers are discarded rather than stored, so the platform keeps no reference to its
    /// subscribers.
    /// </summary>
    public event Action<IGameNotification>? NotificationReceived
    {
        add { }
        remove { }
    }

    public NotificationData? RespondedNotificationData => null;

    public IGameNotification CreateNotification() => new InertGameNotification();

    public void ScheduleNotification(IGameNotification gameNotification) { }

    public void CancelNotification(int id) { }

    public void DismissNotification(int id) { }

    public void CancelAllScheduledNotifications() { }

    public void DismissAllDisplayedNotifications() { }
}
