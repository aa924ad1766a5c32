namespace Tarrowind.Engine.Platform;

/// <summary>
/// While the game is minimised, a due note goes to the desktop's notifier and makes the window ask for attention. While it is
/// closed, the desktop's scheduler has the notes; without one they are not told.
/// </summary>
public sealed class LocalNotifications : INotifications
{
    private const string File = "notes.json";

    /// <summary>Schedulers start the program up to a minute late, so two notes may come together although nobody slept.</summary>
    private static readonly TimeSpan tolerance = TimeSpan.FromMinutes(2);

    private readonly DataFolder folder;
    private readonly IWindow window;
    private readonly TimeProvider time;
    private readonly IScheduler? scheduler;
    private readonly List<SentNote> waiting;
    private SentNote? shown;

    /// <param name="folder">Keeps the notes.</param>
    /// <param name="window">Calls the player.</param>
    /// <param name="time">The machine's date.</param>
    /// <param name="scheduler">Null where the desktop has none.</param>
    /// <param name="openedThrough">The number of the note through which the player opened the game.</param>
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

    public event Action<SentNote>? Told;

    public SentNote? OpenedThrough { get; }

    /// <summary>The notes that the last game has left.</summary>
    public static List<SentNote> Read(DataFolder folder) => folder.ReadJson<List<SentNote>>(File) ?? [];

    /// <summary>Whether the machine has slept through this note and a later one: the player gets the last of them only.</summary>
    public static bool IsOutdated(SentNote sent, List<SentNote> all, DateTimeOffset now) =>
        now - sent.Note.Due > tolerance && all.Exists(other => other.Note.Due > sent.Note.Due && other.Note.Due <= now);

    public void AddChannel(string id, string name, string description) { }

    public int Send(Note note, string channel, int? id = null)
    {
        var number = id ?? waiting.Select(sent => sent.Id).Append(shown?.Id ?? 0).Max() + 1;
        waiting.RemoveAll(sent => sent.Id == number);
        waiting.Add(new SentNote(number, channel, note));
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
        while (waiting.MinBy(static sent => sent.Note.Due) is { } next && next.Note.Due <= now)
        {
            waiting.Remove(next);
            if (IsOutdated(next, waiting, now))
                continue;
            folder.WriteJson(File, waiting);
            shown = next;
            window.CallPlayer(shown.Note.Title, shown.Note.Text);
            Told?.Invoke(shown);
            return;
        }
    }

    public void End() => waiting.ForEach(sent => scheduler?.Add(sent));
}
