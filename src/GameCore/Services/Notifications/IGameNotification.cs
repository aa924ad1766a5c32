namespace Tarrowind.GameCore.Services.Notifications;

/// <summary>A message that the system shows at a set time, while the player is away.</summary>
public interface IGameNotification
{
    /// <summary>Assigned when the notification is scheduled, unless already set.</summary>
    int? Id { get; set; }

    string? Title { get; set; }

    string? Body { get; set; }

    string? Subtitle { get; set; }

    string? Group { get; set; }

    int? BadgeNumber { get; set; }

    /// <summary>Local time.</summary>
    DateTime? DeliveryTime { get; set; }

    /// <summary>Whether the notification was handed to the system.</summary>
    bool Scheduled { get; }

    string? SmallIcon { get; set; }

    string? LargeIcon { get; set; }

    NotificationUserData? Data { get; set; }
}

/// <summary>Adapts notifications to one system.</summary>
public interface IGameNotificationsPlatform
{
    /// <summary>Raised when a notification falls due while the game is running.</summary>
    event Action<IGameNotification>? NotificationReceived;

    /// <summary>The data of the notification through which the player opened the game.</summary>
    NotificationData? RespondedNotificationData { get; }

    IGameNotification CreateNotification();

    /// <param name="gameNotification">Must come from <see cref="CreateNotification"/> of the same platform.</param>
    void ScheduleNotification(IGameNotification gameNotification);

    void CancelNotification(int id);

    void DismissNotification(int id);

    void CancelAllScheduledNotifications();

    void DismissAllDisplayedNotifications();

    void OnForeground() { }

    void OnBackground() { }
}
