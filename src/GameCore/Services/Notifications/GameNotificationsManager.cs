/*
 * Keeps a list of pending notifications and moves them between the game and the system as the
 * player leaves and returns. ScheduleNotification hands a notification over at once or, with the
 * Queue flag, holds a dated one in the list, where Update drops it if its time passes.
 * OnBackgrounding spaces out and hands over the held ones, then saves those worth keeping;
 * OnForegrounding rebuilds the list from that save or cancels everything. Initialize must run
 * first: creating a notification or cancelling all runs it when needed, while scheduling,
 * cancelling one and dismissing throw without it.
 */
namespace Tarrowind.GameCore.Services.Notifications;

[Flags]
public enum OperatingMode
{
    NoQueue = 0,

    /// <summary>Notifications wait until the player leaves, and are then scheduled at intervals.</summary>
    Queue = 1,
    ClearOnForegrounding = 2,
    /// <summary>
    /// Has an effect only together with ClearOnForegrounding, because OnForegrounding returns
    /// before testing it otherwise.
    /// </summary>
    RescheduleAfterClearing = 4,
    QueueAndClear = Queue | ClearOnForegrounding,
    QueueClearAndReschedule = QueueAndClear | RescheduleAfterClearing,
}

public sealed class PendingNotification(IGameNotification notification)
{
    public IGameNotification Notification => notification;

    /// <summary>Whether <see cref="OperatingMode.RescheduleAfterClearing"/> applies to this notification.</summary>
    public bool Reschedule { get; set; }
}

/// <summary>Queues notifications, spaces them out, numbers their badges, and hands them to the platform.</summary>
public sealed class GameNotificationsManager(
    LocalNotificationsFeatureConfig config, IGameNotificationsPlatform platform, DefaultSerializer serializer, TimeProvider date)
    : Component, IUpdate
{
    /// <summary>When the player leaves, queued notifications that are due sooner than this are dropped.</summary>
    private static TimeSpan MinimumNotificationTime => TimeSpan.FromSeconds(2);

    /// <summary>
    /// Holds both queued entries and those already handed over; Notification.Scheduled tells them
    /// apart. ScheduleQueued replaces the list object, so a reference taken from
    /// PendingNotifications can go stale.
    /// </summary>
    private List<PendingNotification> pending = [];
    private bool inForeground = true;

    /// <summary>Raised only while the game is in the foreground.</summary>
    public event Action<IGameNotification>? LocalNotificationDelivered;

    /// <summary>Raised when a notification's time passes while it is still queued.</summary>
    public event Action<PendingNotification>? LocalNotificationExpired;

    public IGameNotificationsPlatform Platform => platform;

    public IReadOnlyList<PendingNotification> PendingNotifications => pending;

    public bool Initialized { get; private set; }

    /// <summary>
    /// Local time, because DeliveryTime is local and DateTime comparisons don't convert between
    /// time zones.
    /// </summary>
    private DateTime Now => date.GetUtcNow().LocalDateTime;

    public void Initialize()
    {
        if (Initialized)
            throw new InvalidOperationException("NotificationsManager already initialized.");
        // Set before the calls below, since DismissAllNotifications throws without it and
        // CancelAllNotifications would start Initialize again.
        Initialized = true;
        platform.NotificationReceived += OnNotificationReceived;
        DismissAllNotifications();
        OnForegrounding();
    }

    public IGameNotification CreateNotification()
    {
        if (!Initialized)
            Initialize();
        return platform.CreateNotification();
    }

    public PendingNotification? ScheduleNotification(IGameNotification? notification)
    {
        DemandInitialized();
        if (notification == null)
            return null;
        // A queued notification gets its id here, so that CancelNotification can find it before
        // the platform has seen it. One without a delivery time has nothing to wait for and goes
        // straight to the platform.
        if (Has(OperatingMode.Queue) && notification.DeliveryTime != null)
            notification.Id ??= Random.Shared.Next();
        else
            platform.ScheduleNotification(notification);
        pending.Add(new PendingNotification(notification));
        Logger.Log(nameof(GameNotificationsManager), "schedule notification");
        return pending[^1];
    }

    public void CancelNotification(int id)
    {
        DemandInitialized();
        platform.CancelNotification(id);
        pending.RemoveAll(entry => entry.Notification.Id == id);
    }

    public void CancelAllNotifications()
    {
        if (!Initialized)
            Initialize();
        platform.CancelAllScheduledNotifications();
        pending.Clear();
    }

    /// <summary>
    /// Removes only what is on display; the pending list stays as it is.
    /// </summary>
    public void DismissNotification(int id)
    {
        DemandInitialized();
        platform.DismissNotification(id);
    }

    public void DismissAllNotifications()
    {
        DemandInitialized();
        platform.DismissAllDisplayedNotifications();
    }

    public void Update()
    {
        // Runs backwards so that RemoveAt doesn't shift the entries still to be visited.
        for (var i = pending.Count - 1; i >= 0 && Has(OperatingMode.Queue); i--)
        {
            // An expiry handler may cancel notifications and shrink the list, hence the lookup
            // that tolerates a missing index. The negated comparison also skips entries without a
            // delivery time, as comparing null gives false.
            if (pending.ElementAtOrDefault(i) is not { } entry || !(entry.Notification.DeliveryTime < Now))
                continue;
            pending.RemoveAt(i);
            LocalNotificationExpired?.Invoke(entry);
        }
    }

    public void OnBackgrounding()
    {
        inForeground = false;
        platform.OnBackground();
        // Must come before the save, which keeps only notifications that the platform reports as
        // scheduled.
        if (Has(OperatingMode.Queue))
            ScheduleQueued();
        serializer.Serialize([.. pending.Where(IsWorthKeeping).Select(static entry => entry.Notification)]);
    }

    public void OnForegrounding()
    {
        inForeground = true;
        pending.Clear();
        platform.OnForeground();
        var saved = serializer.Deserialize(platform);
        // Drops past notifications and those without a time. A missing save gives an empty list.
        var future = saved?.FindAll(notification => notification.DeliveryTime > Now) ?? [];
        if (!Has(OperatingMode.ClearOnForegrounding))
        {
            // The platform still has these notifications scheduled.
            pending.AddRange(future.Select(static notification => new PendingNotification(notification)));
            return;
        }

        platform.CancelAllScheduledNotifications();
        if (saved == null || !Has(OperatingMode.RescheduleAfterClearing))
            return;
        foreach (var notification in future)
            ScheduleNotification(notification)!.Reschedule = true;
        // Nothing may stay scheduled while the game is open, so this undoes the rescheduling. No game of ours uses this mode.
        CancelAllNotifications();
    }

    protected override void OnDestroyed()
    {
        platform.NotificationReceived -= OnNotificationReceived;
        (platform as IDisposable)?.Dispose();
    }

    private bool Has(OperatingMode flag) => (config.Mode & flag) != 0;

    /// <summary>
    /// Without ClearOnForegrounding, every scheduled entry is saved. With it, only dated entries
    /// marked Reschedule are, and only if RescheduleAfterClearing is set too; otherwise an empty
    /// list is written.
    /// </summary>
    private bool IsWorthKeeping(PendingNotification entry) =>
        entry.Notification.Scheduled && (!Has(OperatingMode.ClearOnForegrounding)
            || (Has(OperatingMode.RescheduleAfterClearing) && entry.Reschedule && entry.Notification.DeliveryTime != null));

    private void DemandInitialized()
    {
        if (!Initialized)
            throw new InvalidOperationException("Must call Initialize() first.");
    }

    private void ScheduleQueued()
    {
        var now = Now;
        // Past times give a negative span and are dropped too; exactly two seconds ahead is kept.
        // Entries without a time compare as false and stay.
        pending.RemoveAll(entry =>
            !entry.Notification.Scheduled && entry.Notification.DeliveryTime - now < MinimumNotificationTime);
        pending = [.. pending.OrderBy(static entry => entry.Notification.DeliveryTime ?? DateTime.MaxValue)];
        // A single badge number set by the caller, even on an entry already scheduled, turns
        // numbering off for all.
        var isBadging = config.AutoBadging && pending.All(static entry => entry.Notification.BadgeNumber == null);
        var queued = pending.Select(static entry => entry.Notification).Where(static entry => !entry.Scheduled).ToList();

        // With a first delay of 120 and a period of 300, notifications due 30, 200 and 900 seconds
        // from now move to 120, 420 and 900, with badges 1, 2 and 3. The last keeps its time
        // because it is later than the earliest allowed, 720.
        var earliest = now.AddSeconds(config.MinDelayBeforeFirstNotification);
        var badge = 0;
        foreach (var notification in queued.Where(static notification => notification.DeliveryTime != null))
        {
            if (isBadging)
                notification.BadgeNumber = ++badge;
            if (notification.DeliveryTime < earliest)
                notification.DeliveryTime = earliest;
            earliest = notification.DeliveryTime!.Value.AddSeconds(config.MinPeriodBetweenNotifications);
        }

        // Hands over the latest first, after any without a time. The static call is deliberate in
        // effect: List's own Reverse would reorder in place and return nothing.
        foreach (var notification in Enumerable.Reverse(queued))
        {
            platform.ScheduleNotification(notification);
            // The platform has copied the number. If it stayed here, it would later look as if the caller had set it.
            if (isBadging)
                notification.BadgeNumber = null;
        }
    }

    private void OnNotificationReceived(IGameNotification notification)
    {
        if (!inForeground)
            return;
        // Raised before the removal, so handlers still find the entry in PendingNotifications.
        LocalNotificationDelivered?.Invoke(notification);
        pending.RemoveAll(entry => entry.Notification.Id == notification.Id);
    }
}
