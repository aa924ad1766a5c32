namespace Tarrowind.Engine.Platform;

/// <summary>
/// While the game is minimised, a due notification goes to the desktop's notifier and makes the window ask for attention. While
/// it is closed, the desktop's scheduler takes over; without one, notifications aren't shown.
/// </summary>
public sealed class LocalNotifications : INotifications
{
    private const string File = "notes.json";

    /// <summary>
    /// A notification is shown up to this late even if a newer one is due: schedulers start the program up to a minute late.
    /// </summary>
    private static readonly TimeSpan tolerance = TimeSpan.FromMinutes(2);

    private readonly DataFolder folder;
    private readonly IWindow window;
    private readonly TimeProvider time;
    private readonly IScheduler? scheduler;
    private readonly List<ScheduledNotification> waiting;
    private ScheduledNotification? shown;

    /// <param name="folder">Where the notifications are kept.</param>
    /// <param name="window">Asks for the player's attention.</param>
    /// <param name="time">The machine's date.</param>
    /// <param name="scheduler">Null if no notifications are to be shown while the game is closed.</param>
    /// <param name="openedThrough">Id of the notification through which the player opened the game.</param>
    public LocalNotifications(
        DataFolder folder, IWindow window, TimeProvider time, IScheduler? scheduler = null, int? openedThrough = null)
    {
        this.folder = folder;
        this.window = window;
        this.time = time;
        this.scheduler = scheduler;
        waiting = Read(folder);
        OpenedThrough = waiting.Find(sent => sent.Id == openedThrough);
        if (waiting.Exists(sent => sent != OpenedThrough))
            scheduler?.Remove(waiting.Where(sent => sent != OpenedThrough));
    }

    public event Action<ScheduledNotification>? Told;

    public ScheduledNotification? OpenedThrough { get; }

    /// <summary>The notifications that the last run of the game has left.</summary>
    public static List<ScheduledNotification> Read(DataFolder folder) => folder.ReadJson<List<ScheduledNotification>>(File) ?? [];

    /// <summary>
    /// Whether the notification is late and a newer one is due too, as after sleep. The player then gets only the newest.
    /// </summary>
    public static bool IsOutdated(ScheduledNotification sent, List<ScheduledNotification> all, DateTimeOffset now) =>
        now - sent.Notification.Due > tolerance && all.Exists(
            other => other.Notification.Due > sent.Notification.Due && other.Notification.Due <= now);

    public void AddChannel(string id, string name, string description) { }

    public int Send(LocalNotification notification, string channel, int? id = null)
    {
        var number = id ?? waiting.Select(sent => sent.Id).Append(shown?.Id ?? 0).Max() + 1;
        waiting.RemoveAll(sent => sent.Id == number);
        waiting.Add(new ScheduledNotification(number, channel, notification));
        folder.WriteJson(File, waiting);
        return number;
    }

    public void Cancel(int? id = null)
    {
        if (waiting.RemoveAll(sent => id == null || sent.Id == id) > 0)
            folder.WriteJson(File, waiting);
    }

    public void Dismiss(int? id = null)
    {
        if (shown == null || id != null && shown.Id != id)
            return;
        shown = null;
        window.CallPlayer(null);
    }

    public void Update()
    {
        if (waiting.Count == 0)
            return;
        var now = time.GetUtcNow();
        while (waiting.MinBy(static sent => sent.Notification.Due) is { } next && next.Notification.Due <= now)
        {
            waiting.Remove(next);
            if (IsOutdated(next, waiting, now))
                continue;
            folder.WriteJson(File, waiting);
            shown = next;
            window.CallPlayer(shown.Notification.Title, shown.Notification.Text);
            Told?.Invoke(shown);
            return;
        }
    }

    public void End() => waiting.ForEach(sent => scheduler?.Add(sent));
}
