using System.Globalization;

namespace Tarrowind.GameCore.Services.Notifications;

/// <summary>A notification as a record of a notification centre with channels. The desktop's stand-in is such a centre.</summary>
public sealed class AndroidGameNotification(Note note, string? channel) : IGameNotification
{
    private const int NoBadge = -1;

    public int? Id { get; set; }

    public string? Title
    {
        get => Note.Title;
        set => Note = Note with { Title = value ?? "" };
    }

    public string? Body
    {
        get => Note.Text;
        set => Note = Note with { Text = value ?? "" };
    }

    /// <summary>The centre has no place for one.</summary>
    public string? Subtitle
    {
        get => null;
        set { }
    }

    /// <summary>The id of its channel.</summary>
    public string? Group { get; set; } = channel;

    /// <summary>0 in a new notification, which is not the same as none.</summary>
    public int? BadgeNumber
    {
        get => Note.Number == NoBadge ? null : Note.Number;
        set => Note = Note with { Number = value ?? NoBadge };
    }

    public DateTime? DeliveryTime
    {
        get => Note.Due.LocalDateTime;
        set => Note = Note with { Due = value ?? throw new ArgumentNullException(nameof(value)) };
    }

    public bool Scheduled { get; internal set; }

    public string? SmallIcon
    {
        get => Note.SmallIcon;
        set => Note = Note with { SmallIcon = value };
    }

    public string? LargeIcon
    {
        get => Note.LargeIcon;
        set => Note = Note with { LargeIcon = value };
    }

    public NotificationUserData? Data
    {
        get => new(Note.Data);
        set => Note = Note with { Data = value?.ToString() ?? "" };
    }

    internal Note Note { get; private set; } = note;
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

    public NotificationData? RespondedNotificationData => centre.OpenedThrough is { } opener
        ? new NotificationData(opener.Note.Data, opener.Id.ToString(CultureInfo.InvariantCulture))
        : null;

    /// <summary>Without a time of its own it is due at once.</summary>
    public IGameNotification CreateNotification() =>
        new AndroidGameNotification(new Note("", "", DateTimeOffset.UnixEpoch), DefaultChannelId);

    public void ScheduleNotification(IGameNotification gameNotification)
    {
        ArgumentNullException.ThrowIfNull(gameNotification);
        if (gameNotification is not AndroidGameNotification own)
            throw new InvalidOperationException(
                "Notification provided to ScheduleNotification isn't an AndroidGameNotification.");
        own.Id = centre.Send(own.Note, own.Group ?? DefaultChannelId, own.Id);
        own.Scheduled = true;
    }

    public void CancelNotification(int id) => centre.Cancel(id);

    public void DismissNotification(int id) => centre.Dismiss(id);

    public void CancelAllScheduledNotifications() => centre.Cancel();

    public void DismissAllDisplayedNotifications() => centre.Dismiss();

    public void Dispose() => centre.Told -= Receive;

    private void Receive(SentNote told) =>
        NotificationReceived?.Invoke(new AndroidGameNotification(told.Note, told.Channel) { Id = told.Id });
}
