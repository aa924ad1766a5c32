namespace Tarrowind.Engine.Platform;

/// <summary>
/// While the game is minimised, a due note goes to the desktop's notifier and makes the window ask for attention. Nothing is
/// told while the game is closed.
/// </summary>
public sealed class LocalNotifications : INotifications
{
    private const string File = "notes.json";

    private readonly DataFolder folder;
    private readonly IWindow window;
    private readonly TimeProvider time;
    private readonly List<SentNote> waiting;
    private SentNote? shown;

    public LocalNotifications(DataFolder folder, IWindow window, TimeProvider time)
    {
        (this.folder, this.window, this.time) = (folder, window, time);
        waiting = folder.ReadJson<List<SentNote>>(File) ?? [];
    }

    public event Action<SentNote>? Told;

    /// <summary>Always null: a desktop notification cannot launch the game.</summary>
    public SentNote? OpenedThrough => null;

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
        for (var i = 0; i < waiting.Count; i++)
        {
            if (waiting[i].Note.Due > now)
                continue;
            shown = waiting[i];
            waiting.RemoveAt(i);
            folder.WriteJson(File, waiting);
            window.CallPlayer(shown.Note.Title, shown.Note.Text);
            Told?.Invoke(shown);
            return;
        }
    }
}
