/*
 * Connects the game's notification interface to the system's notification centre.
 * CreateNotification makes a wrapper around an immutable record, whose setters swap in changed
 * copies; ScheduleNotification sends the current record and stores the id it gets back.
 * Notifications the centre reports are wrapped anew and raised as NotificationReceived, until
 * Dispose ends the subscription.
 */
using System.Globalization;

namespace Tarrowind.GameCore.Services.Notifications;

/// <summary>A notification for systems that have notification channels, or act as if they did, like the desktop.</summary>
public sealed class AndroidGameNotification(LocalNotification notification, string? channel) : IGameNotification
{
    private const int NoBadge = -1;

    /// <summary>
    /// Null until scheduling fills it in, unless set beforehand. CancelNotification and
    /// DismissNotification take this number.
    /// </summary>
    public int? Id { get; set; }

    public string? Title
    {
        get => Notification.Title;
        set => Notification = Notification with { Title = value ?? "" };
    }

    public string? Body
    {
        get => Notification.Text;
        set => Notification = Notification with { Text = value ?? "" };
    }

    /// <summary>Not supported: always null.</summary>
    public string? Subtitle
    {
        get => null;
        set { }
    }

    /// <summary>The id of the notification's channel.</summary>
    public string? Group { get; set; } = channel;

    /// <summary>0 in a new notification; null for no badge.</summary>
    public int? BadgeNumber
    {
        // The record has no null for its number, so -1 stands for it: setting null stores -1,
        // which reads back as null. Setting -1 has the same effect.
        get => Notification.Number == NoBadge ? null : Notification.Number;
        set => Notification = Notification with { Number = value ?? NoBadge };
    }

    /// <summary>
    /// Reads as local time whatever was set: the default, the Unix epoch, shows as 02:00 on a
    /// system two hours ahead of UTC. When set, a time of unspecified kind is taken as local. Null
    /// is refused, as the record needs a time.
    /// </summary>
    public DateTime? DeliveryTime
    {
        get => Notification.Due.LocalDateTime;
        set => Notification = Notification with { Due = value ?? throw new ArgumentNullException(nameof(value)) };
    }

    /// <summary>
    /// Set by ScheduleNotification and not reset on cancelling, so it tells that the notification
    /// was sent, not that it's still pending.
    /// </summary>
    public bool Scheduled { get; internal set; }

    public string? SmallIcon
    {
        get => Notification.SmallIcon;
        set => Notification = Notification with { SmallIcon = value };
    }

    public string? LargeIcon
    {
        get => Notification.LargeIcon;
        set => Notification = Notification with { LargeIcon = value };
    }

    /// <summary>
    /// The record holds the data as text. Each read builds a new object from it, so after changing
    /// that object, assign it back.
    /// </summary>
    public NotificationUserData? Data
    {
        get => new(Notification.Data);
        set => Notification = Notification with { Data = value?.ToString() ?? "" };
    }

    internal LocalNotification Notification { get; private set; } = notification;
}

public sealed class AndroidNotificationsPlatform : IGameNotificationsPlatform, IDisposable
{
    public const string DefaultChannelId = "channel_id";

    private const string ChannelName = "Default Channel";

    private readonly INotifications centre;

    public AndroidNotificationsPlatform(INotifications centre)
    {
        this.centre = centre;
        centre.Told += Receive;
        centre.AddChannel(DefaultChannelId, ChannelName, "Generic notifications");
        Logger.Log(nameof(AndroidNotificationsPlatform), $"register channel {ChannelName}");
    }

    public event Action<IGameNotification>? NotificationReceived;

    /// <summary>
    /// Null unless the game was opened through a notification. The id is formatted independently of
    /// the device's language, so that it can be parsed back reliably.
    /// </summary>
    public NotificationData? RespondedNotificationData => centre.OpenedThrough is { } opener
        ? new NotificationData(opener.Notification.Data, opener.Id.ToString(CultureInfo.InvariantCulture))
        : null;

    /// <summary>Creates a notification that is due immediately, unless you set its time.</summary>
    public IGameNotification CreateNotification() =>
        new AndroidGameNotification(new LocalNotification("", "", DateTimeOffset.UnixEpoch), DefaultChannelId);

    public void ScheduleNotification(IGameNotification gameNotification)
    {
        ArgumentNullException.ThrowIfNull(gameNotification);
        if (gameNotification is not AndroidGameNotification own)
            throw new InvalidOperationException(
                "Notification provided to ScheduleNotification isn't an AndroidGameNotification.");
        // The centre receives the record as it is now; later changes to the wrapper don't reach it
        // without another call. Passing the existing id along lets a repeated call refer to the
        // same notification.
        own.Id = centre.Send(own.Notification, own.Group ?? DefaultChannelId, own.Id);
        own.Scheduled = true;
    }

    public void CancelNotification(int id) => centre.Cancel(id);

    public void DismissNotification(int id) => centre.Dismiss(id);

    public void CancelAllScheduledNotifications() => centre.Cancel();

    public void DismissAllDisplayedNotifications() => centre.Dismiss();

    /// <summary>
    /// Without this, the centre would keep this object reachable and go on calling it. Scheduled
    /// notifications aren't cancelled.
    /// </summary>
    public void Dispose() => centre.Told -= Receive;

    /// <summary>
    /// The wrapper is a new object, not the one that was scheduled, so compare notifications by Id.
    /// Its Scheduled is false.
    /// </summary>
    private void Receive(ScheduledNotification told) =>
        NotificationReceived?.Invoke(new AndroidGameNotification(told.Notification, told.Channel) { Id = told.Id });
}
