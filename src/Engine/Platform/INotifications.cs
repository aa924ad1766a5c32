using System.Text.Json.Serialization;

namespace Tarrowind.Engine.Platform;

/// <summary>A notification that is scheduled for a time when the player may be away.</summary>
public sealed record LocalNotification(string Title, string Text, DateTimeOffset Due)
{
    public string? SmallIcon { get; init; }

    public string? LargeIcon { get; init; }

    /// <summary>The number on the badge; -1 for no badge.</summary>
    public int Number { get; init; }

    /// <summary>Passed to the game when the player opens it through this notification.</summary>
    public string Data { get; init; } = "";
}

/// <summary>A notification that is waiting or was shown.</summary>
public sealed record ScheduledNotification(
    int Id, string Channel, [property: JsonPropertyName("Note")] LocalNotification Notification);

/// <summary>The system's notifications, which reach the player outside of the game.</summary>
public interface INotifications
{
    /// <summary>Raised when a notification falls due while the game is running.</summary>
    event Action<ScheduledNotification>? Told;

    /// <summary>The notification through which the player opened the game, if any.</summary>
    ScheduledNotification? OpenedThrough { get; }

    /// <summary>Adds a kind of notification that players can switch off separately, where the system lets them.</summary>
    void AddChannel(string id, string name, string description);

    /// <param name="notification">What to show, and when.</param>
    /// <param name="channel">Id of a channel that was added before.</param>
    /// <param name="id">Replaces the notification with this id; null for a new id.</param>
    /// <returns>The notification's id.</returns>
    int Send(LocalNotification notification, string channel, int? id = null);

    /// <summary>Cancels the notification with this id; null cancels all that are not due yet.</summary>
    void Cancel(int? id = null);

    /// <summary>Removes the notification with this id; null removes all that the player still sees.</summary>
    void Dismiss(int? id = null);

    /// <summary>Called often, even while the game is paused, for implementations that watch the clock themselves.</summary>
    void Update() { }

    /// <summary>Called when the game ends. From then on the system shows the notifications, where it can.</summary>
    void End() { }
}
