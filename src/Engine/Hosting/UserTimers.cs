using System.Globalization;

namespace Tarrowind.Engine.Hosting;

/// <summary>
/// Timers of the player's systemd session. Each is gone when it has run, and all when the player logs out: nothing stays behind.
/// </summary>
/// <param name="title">What the player calls the program.</param>
/// <param name="data">The player's files. Games with other files have timers of their own.</param>
public sealed class UserTimers(string title, DataFolder data) : IScheduler
{
    public void Add(SentNote note)
    {
        var (program, arguments) = Launcher.OwnCommand;
        DesktopNotifier.Start("systemd-run",
        [
            "--user", "--collect", "--same-dir", $"--unit={UnitOf(note)}", $"--description={title}",
            string.Create(CultureInfo.InvariantCulture, $"--on-calendar={note.Note.Due.UtcDateTime:yyyy-MM-dd HH:mm:ss} UTC"),
            // A game that was opened through the note may restart, and lives on in another process then.
            "--property=KillMode=process",
            // In arguments, but not in the program's path, a dollar sign would begin a variable.
            "--", program, .. arguments.Select(static argument => argument.Replace("$", "$$")), Switches.NoteSwitch, $"{note.Id}",
        ])?.Dispose();
    }

    public void Remove(IEnumerable<SentNote> notes) => DesktopNotifier.Start("systemctl",
    [
        "--user", "stop", .. notes.Select(UnitOf).SelectMany(static unit => new[] { $"{unit}.timer", $"{unit}.service" }),
    ])?.Dispose();

    /// <summary>With the time, as the game may be running in the unit of an earlier note with this number.</summary>
    private string UnitOf(SentNote note) => $"reminder-{data.Mark}-{note.Id}-{note.Note.Due.ToUnixTimeSeconds()}";
}
