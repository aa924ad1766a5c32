using System.Text.Json.Serialization;

namespace Tarrowind.Engine.Platform;

/// <summary>A notification that is scheduled for a time when the player may be away.</summary>
public sealed record LocalNotification(string Title, string Text, DateTimeOffset Due)
{
    public string? SmallIcon { get; init; }

    public string? LargeIcon { get; init; }

    /// <summary>How many things wait, for a badge; -1 for no badge.</summary>
    public int Number { get; init; }

    /// <summary>For the game itself, when the player comes through this notification.</summary>
    public string Data { get; init; } = "";
}

/// <summary>A notification that is waiting or was told.</summary>
public sealed record ScheduledNotification(
    int Id, string Channel, [property: JsonPropertyName("Note")] LocalNotification Notification);

/// <summary>The system's notifications, which reach the player outside of the game.</summary>
public interface INotifications
{
    /// <summary>A notification fell due while the game was running.</summary>
    event Action<ScheduledNotification>? Told;

    /// <summary>The notification through which the player opened the game.</summary>
    ScheduledNotification? OpenedThrough { get; }

    /// <summary>Channels are what players can switch off one by one, where the system lets them.</summary>
    void AddChannel(string id, string name, string description);

    /// <param name="notification">What to tell, and when.</param>
    /// <param name="channel">One that was added before.</param>
    /// <param name="id">Takes the place of the notification that has this number; null for a new number.</param>
    /// <returns>The notification's number.</returns>
    int Send(LocalNotification notification, string channel, int? id = null);

    /// <summary>Takes back notifications that are not due yet: one, or all.</summary>
    void Cancel(int? id = null);

    /// <summary>Removes notifications that the player still sees: one, or all.</summary>
    void Dismiss(int? id = null);

    /// <summary>Called often, also while the game is paused, for implementations that watch the clock themselves.</summary>
    void Update() { }

    /// <summary>The game ends. The system tells the rest, where it can.</summary>
    void End() { }
}
