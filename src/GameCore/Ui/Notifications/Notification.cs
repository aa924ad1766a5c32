namespace Tarrowind.GameCore.Ui.Notifications;

public enum NotificationType
{
    Positive = 0,
    Warning = 1,
    Information = 2,
}

/// <summary>A short message to the player that needs no answer.</summary>
public readonly record struct Notification(NotificationType Type, Phrase Message);
