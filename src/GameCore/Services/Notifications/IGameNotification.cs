namespace Tarrowind.GameCore.Services.Notifications;

/// <summary>A message that the system shows at a set time, while the player is away.</summary>
public interface IGameNotification
{
    /// <summary>Given when it is scheduled, unless it has one.</summary>
    int? Id { get; set; }

    string? Title { get; set; }

    string? Body { get; set; }

    string? Subtitle { get; set; }

    string? Group { get; set; }

    int? BadgeNumber { get; set; }

    /// <summary>Local time.</summary>
    DateTime? DeliveryTime { get; set; }

    /// <summary>The system has it.</summary>
    bool Scheduled { get; }

    string? SmallIcon { get; set; }

    string? LargeIcon { get; set; }

    NotificationUserData? Data { get; set; }
}

/// <summary>Turns notifications into those of one system.</summary>
public interface IGameNotificationsPlatform
{
    /// <summary>One fell due while the game was running.</summary>
    event Action<IGameNotification>? NotificationReceived;

    /// <summary>Of the notification through which the player opened the game.</summary>
    NotificationData? RespondedNotificationData { get; }

    IGameNotification CreateNotification();

    /// <param name="gameNotification">One that this platform has created.</param>
    void ScheduleNotification(IGameNotification gameNotification);

    void CancelNotification(int id);

    void DismissNotification(int id);

    void CancelAllScheduledNotifications();

    void DismissAllDisplayedNotifications();

    void OnForeground() { }

    void OnBackground() { }
}
