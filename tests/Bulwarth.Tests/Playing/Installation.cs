using System.Collections.Concurrent;

namespace Tarrowind.Bulwarth.Tests.Playing;

/// <summary>
/// The whole game with its built-in server, on a computer whose files and clock survive restarts. It collects errors from the
/// log of the whole process, so no other test may run at the same time.
/// </summary>
internal sealed class Installation : IDisposable
{
    private static readonly DateTimeOffset firstDay = new(2030, 3, 4, 18, 0, 0, TimeSpan.Zero);

    private readonly Library library = new(Library.Folder, DeviceScreen.SmallestStep);
    private readonly HeadlessClock clock = new();
    private readonly ConcurrentQueue<string> errors = [];
    private DataFolder files = DataFolder.Temporary();
    private bool isRunning;

    public Installation()
    {
        // Starts on a fixed date, as the clans' battles depend on the day of the week.
        clock.Advance(firstDay - clock.GetUtcNow());
        Log.Writer += Note;
        Start();
    }

    public HeadlessHost Host { get; private set; } = null!;

    public int Starts { get; private set; }

    /// <summary>Logged by the game and its servers.</summary>
    public IEnumerable<string> Errors => errors;

    public WorldManagers World => Host.Managers();

    public IEnumerable<FileInfo> Files => new DirectoryInfo(files.Path).EnumerateFiles("*", SearchOption.AllDirectories);

    public void Quit()
    {
        if (isRunning)
            Host.Close();
        isRunning = false;
    }

    public void QuitAndStart(TimeSpan later)
    {
        Quit();
        clock.Advance(later);
        Start();
    }

    /// <summary>Restarts the game as after a crash: what it writes while closing is lost.</summary>
    public void KillAndStart()
    {
        var left = DataFolder.Temporary();
        foreach (var file in Files)
            left.Write(Path.GetRelativePath(files.Path, file.FullName), File.ReadAllBytes(file.FullName));
        files = left;
        QuitAndStart(later: TimeSpan.FromMinutes(1));
    }

    public void Dispose()
    {
        Quit();
        Log.Writer = (Log.Writer - Note)!;
    }

    private void Start()
    {
        Starts++;
        isRunning = true;
        Host = new HeadlessHost(library, data: files, clock: clock);
        Host.Show(Game.WithOwnServer());
    }

    private void Note(LogLevel level, string line)
    {
        if (level == LogLevel.Error)
            errors.Enqueue(line);
    }
}
