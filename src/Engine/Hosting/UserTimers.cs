using System.Globalization;

namespace Tarrowind.Engine.Hosting;

/// <summary>
/// Schedules notifications as timers of the player's systemd session. Each timer disappears after it has
/// run. All of them disappear when the player logs out.
/// </summary>
/// <param name="title">The program's name, as players know it.</param>
/// <param name="data">The player's files. Games with other files have timers of their own.</param>
public sealed class UserTimers(string title, DataFolder data) : IScheduler
{
    public void Add(ScheduledNotification scheduled)
    {
        var (program, arguments) = Launcher.OwnCommand;
        DesktopNotifier.Start("systemd-run",
        [
            "--user", "--collect", "--same-dir", $"--unit={UnitOf(scheduled)}", $"--description={title}",
            string.Create(
                CultureInfo.InvariantCulture, $"--on-calendar={scheduled.Notification.Due.UtcDateTime:yyyy-MM-dd HH:mm:ss} UTC"),
            // Lets other processes outlive the first one, as a game opened through the notification may restart.
            "--property=KillMode=process",
            // In arguments, but not in the program's path, a dollar sign would begin a variable.
            "--", program, .. arguments.Select(static argument => argument.Replace("$", "$$")),
            Switches.NotificationSwitch, $"{scheduled.Id}",
        ])?.Dispose();
    }

    public void Remove(IEnumerable<ScheduledNotification> notifications) => DesktopNotifier.Start("systemctl",
    [
        "--user", "stop", .. notifications.Select(UnitOf).SelectMany(static unit => new[] { $"{unit}.timer", $"{unit}.service" }),
    ])?.Dispose();

    /// <summary>
    /// The timer's unit name. It includes the time, as the game may be running in the unit of an earlier notification with this
    /// id.
    /// </summary>
    private string UnitOf(ScheduledNotification scheduled) =>
        $"reminder-{data.Mark}-{scheduled.Id}-{scheduled.Notification.Due.ToUnixTimeSeconds()}";
}
