/*
 * Runs the real schedulers against shell scripts that are found first on the PATH. Each script
 * turns a scheduled entry into a file in one folder, named after the entry, and removes that file
 * when the entry is cancelled. The tests send notifications, wait until the folder holds the
 * expected number of files and read start times and ids back out of them. Another test starts the
 * program as the system would and records which notes are shown.
 */
using System.Xml;
using System.Xml.Linq;

namespace Tarrowind.Engine.Tests.Hosting;

/// <summary>Tests how notifications are scheduled on each system. Scripts stand in for <c>schtasks</c> and the like.</summary>
public sealed class SchedulersTests : IDisposable
{
    /// <summary>
    /// Has characters that XML must escape, so the comparison in Read fails if they are written
    /// raw.
    /// </summary>
    private const string Title = "Walls & <Towers>";

    /// <summary>
    /// Lies 20 seconds past a minute. An entry that only knows whole minutes has to round up to
    /// 10:31, as 10:30 would be earlier than the one second that the test allows.
    /// </summary>
    private static readonly DateTimeOffset due = new(2030, 6, 1, 10, 30, 20, TimeSpan.Zero);

    private readonly string desktop = Directory.CreateTempSubdirectory("desktop-").FullName;
    private readonly string? path = Environment.GetEnvironmentVariable("PATH");
    private readonly DataFolder data = DataFolder.Temporary();

    public SchedulersTests()
    {
        // The variable belongs to the whole process, so Dispose has to put the old value back.
        Environment.SetEnvironmentVariable("PATH", $"{desktop}:{path}");
        Directory.CreateDirectory(Entries);
        // The arguments go to a file outside the folder first, and mv then brings it in under the
        // unit's name. WaitFor counts files, so without this step a test could read one that is
        // only half written. The other scripts do the same.
        StandIn("systemd-run", """
            for a; do case "$a" in --unit=*) printf '%s\n' "$@" > ../$$; mv ../$$ "${a#*=}";; esac; done
            """);
        StandIn("systemctl", """for a; do case "$a" in *.timer) rm "${a%.timer}";; esac; done""");
        StandIn("schtasks", """case "$1" in /Create) cp "$6" ../$$; mv ../$$ "$3";; /Delete) rm "$3";; esac""");
        // The entry is named after the plist file when it is added, but after the last part of the
        // service's path when it is removed. Both have to be the same label.
        StandIn("launchctl", """
            case "$1" in
            bootstrap) cp "$3" ../$$; mv ../$$ "$(basename "$3" .plist)";;
            bootout) rm "${2##*/}";;
            esac
            """);
    }

    private string Entries => Path.Combine(desktop, "entries");

    public void Dispose()
    {
        Environment.SetEnvironmentVariable("PATH", path);
        Directory.Delete(desktop, recursive: true);
    }

    [Theory]
    [InlineData("Linux")]
    [InlineData("Windows")]
    [InlineData("macOS")]
    public void A_closed_game_has_an_entry_for_each_note_and_an_open_one_leaves_none(string system)
    {
        Assert.SkipWhen(OperatingSystem.IsWindows(), "The stand-ins are shell scripts.");
        var game = Open();
        game.Send(new LocalNotification("The mine is full", "", due), "mine", 1);
        game.Send(new LocalNotification("The archers miss you", "", due.AddHours(1)), "absence", 2);

        game.End();

        WaitFor(2);
        foreach (var (i, file) in Directory.GetFiles(Entries).Order().Index())
        {
            var (start, note) = Read(system, file);
            Assert.Equal($"{i + 1}", note);
            Assert.InRange(start, due.AddHours(i).AddSeconds(-1), due.AddHours(i).AddMinutes(1));
        }

        // Opening the game again stands for its next start, which has to cancel both entries and
        // delete what was stored about them.
        Open();

        WaitFor(0);
        Assert.Empty(data.List("", "reminder*"));

        LocalNotifications Open() => new(data, new HeadlessHost().Stage.Window, TimeProvider.System, system switch
        {
            "Linux" => new UserTimers(Title, data),
            "Windows" => new ScheduledTasks(Title, data),
            _ => new LaunchdJobs(data),
        });
    }

    /// <summary>
    /// Ids follow the order of the hours. In the second case note 3, an hour old, is the latest
    /// missed one, and note 4 isn't due. In the last case the notes are 72, 36 and 0 seconds old,
    /// and all three are told.
    /// </summary>
    [Theory]
    [InlineData("-1 -25 -73", "1")]
    [InlineData("-73 -25 -1 24", "3")]
    [InlineData("-0.02 -0.01 0", "1 2 3")]
    public void A_machine_that_wakes_up_starts_the_program_for_each_missed_note_and_only_the_latest_is_told(
        string hours, string told)
    {
        Assert.SkipUnless(OperatingSystem.IsLinux(), "The stand-in is a shell script for one system's notifier.");
        // The loop leaves the last argument in a, here the note's text, and a file of that name
        // shows that it was told.
        StandIn("notify-send", """for a; do :; done; touch "$a" """);
        var now = TimeProvider.System.GetUtcNow();
        var game = new LocalNotifications(data, new HeadlessHost().Stage.Window, TimeProvider.System);
        var notes = hours.Split(' ').Select(hour => now.AddHours(double.Parse(hour))).Index().ToList();
        foreach (var (i, time) in notes)
            game.Send(new LocalNotification("Come back", $"{i + 1}", time), "", i + 1);

        // No system starts the program for a notification that isn't due yet.
        foreach (var (i, _) in notes.Where(note => note.Item <= now))
            Launcher.Play(Title, new Switches(["--data", data.Path, "--note", $"{i + 1}"]), null!, null!);

        Assert.Equal(told.Split(' '), Directory.GetFiles(Entries).Select(Path.GetFileName).Order());
    }

    /// <returns>When the entry starts the program, and the id of its notification, the last argument.</returns>
    private static (DateTimeOffset Start, string Note) Read(string system, string file)
    {
        if (system == "Linux")
        {
            var arguments = File.ReadAllLines(file);
            var time = arguments.Single(static argument => argument.StartsWith("--on-calendar=")).Split('=')[1];
            return (DateTimeOffset.Parse(time.Replace(" UTC", "Z")), arguments[^1]);
        }

        // Property lists may carry a document type, and XmlReader throws on one unless it is told
        // to ignore it.
        using var reader = XmlReader.Create(file, new() { DtdProcessing = DtdProcessing.Ignore });
        var entry = XDocument.Load(reader);
        // Compares local names, so a namespace on the elements doesn't matter. Single throws if
        // the name is missing or occurs twice.
        string Text(string name) => entry.Descendants().Single(element => element.Name.LocalName == name).Value;
        if (system == "Windows")
        {
            Assert.Equal(Title, Text("Description"));
            // The id is the last argument in quotes. Splitting at the quotes leaves an empty piece
            // after it, so it is the second from the end.
            return (DateTimeOffset.Parse(Text("StartBoundary")), Text("Arguments").Split('"')[^2]);
        }

        // Reads month, day, hour and minute in the order in which the file lists them. It has no
        // year, so that comes from due, and the time is local.
        var numbers = entry.Descendants("integer").Select(static number => (int)number).ToArray();
        var local = new DateTime(due.Year, numbers[0], numbers[1], numbers[2], numbers[3], 0);
        return (new DateTimeOffset(local), entry.Descendants("array").Single().Elements().Last().Value);
    }

    /// <summary>
    /// The commands run in processes of their own, so their effect is polled for, up to 20 seconds.
    /// </summary>
    private void WaitFor(int entries) =>
        Assert.True(SpinWait.SpinUntil(() => Directory.GetFiles(Entries).Length == entries, TimeSpan.FromSeconds(20)));

    /// <summary>
    /// Each script first changes to the folder of entries, so the relative names in it work
    /// wherever the program is started from.
    /// </summary>
    private void StandIn(string program, string script)
    {
        var file = Path.Combine(desktop, program);
        File.WriteAllText(file, $"#!/bin/sh\ncd '{Entries}'\n{script}\n");
        if (!OperatingSystem.IsWindows())
            File.SetUnixFileMode(file, UnixFileMode.UserRead | UnixFileMode.UserExecute);
    }
}
