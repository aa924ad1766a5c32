using System.Runtime.InteropServices;
using System.Text;
using static System.Security.SecurityElement;

namespace Tarrowind.Engine.Hosting;

/// <summary>
/// Schedules notifications as jobs of the player's session on macOS. No job outlives the session: the jobs' files are in the
/// data folder, not in the one that is loaded at every login.
/// </summary>
/// <param name="data">The player's files. Games with other files have jobs of their own.</param>
public sealed partial class LaunchdJobs(DataFolder data) : IScheduler
{
    private static string Session => $"gui/{GetUser()}";

    public void Add(ScheduledNotification scheduled)
    {
        var (program, arguments) = Launcher.OwnCommand;
        string[] command = [program, .. arguments, Switches.NotificationSwitch, $"{scheduled.Id}"];
        // Jobs start on the full minute, and this one must not be too early.
        var start = scheduled.Notification.Due.ToLocalTime().AddMinutes(1);
        var job =
            $"""
            <?xml version="1.0" encoding="UTF-8"?>
            <!DOCTYPE plist PUBLIC "-//Apple//DTD PLIST 1.0//EN" "http://www.apple.com/DTDs/PropertyList-1.0.dtd">
            <plist version="1.0">
            <dict>
              <key>Label</key>
              <string>{LabelOf(scheduled)}</string>
              <key>ProgramArguments</key>
              <array>{string.Concat(command.Select(static argument => $"<string>{Escape(argument)}</string>"))}</array>
              <key>WorkingDirectory</key>
              <string>{Escape(Environment.CurrentDirectory)}</string>
              <key>StartCalendarInterval</key>
              <dict>
                <key>Month</key><integer>{start.Month}</integer>
                <key>Day</key><integer>{start.Day}</integer>
                <key>Hour</key><integer>{start.Hour}</integer>
                <key>Minute</key><integer>{start.Minute}</integer>
              </dict>
            </dict>
            </plist>
            """;
        var file = $"{LabelOf(scheduled)}.plist";
        if (data.Write(file, Encoding.UTF8.GetBytes(job)))
            DesktopNotifier.Start("launchctl", ["bootstrap", Session, Path.Combine(data.Path, file)])?.Dispose();
    }

    public void Remove(IEnumerable<ScheduledNotification> notifications)
    {
        foreach (var scheduled in notifications)
        {
            data.Delete($"{LabelOf(scheduled)}.plist");
            DesktopNotifier.Start("launchctl", ["bootout", $"{Session}/{LabelOf(scheduled)}"])?.Dispose();
        }
    }

    private string LabelOf(ScheduledNotification scheduled) => $"reminder-{data.Mark}-{scheduled.Id}";

    [LibraryImport("libc", EntryPoint = "getuid")]
    private static partial uint GetUser();
}
