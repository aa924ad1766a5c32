using System.Globalization;
using System.Text;
using System.Text.RegularExpressions;
using static System.Security.SecurityElement;

namespace Tarrowind.Engine.Hosting;

/// <summary>
/// Schedules notifications in the Windows Task Scheduler. Tasks that are not removed delete themselves after a day.
/// </summary>
/// <param name="title">The program's name, as players know it.</param>
/// <param name="data">The player's files. Games with other files have tasks of their own.</param>
public sealed partial class ScheduledTasks(string title, DataFolder data) : IScheduler
{
    public void Add(ScheduledNotification scheduled)
    {
        var (program, arguments) = Launcher.OwnCommand;
        // A game opened through the notification runs inside the task: hence the normal priority, and no limits for time or
        // battery.
        var task =
            $"""
            <?xml version="1.0" encoding="UTF-16"?>
            <Task version="1.2" xmlns="http://schemas.microsoft.com/windows/2004/02/mit/task">
              <RegistrationInfo>
                <Description>{Escape(title)}</Description>
              </RegistrationInfo>
              <Triggers>
                <TimeTrigger>
                  <StartBoundary>{TimeOf(scheduled.Notification.Due)}</StartBoundary>
                  <EndBoundary>{TimeOf(scheduled.Notification.Due.AddDays(1))}</EndBoundary>
                </TimeTrigger>
              </Triggers>
              <Principals>
                <Principal>
                  <UserId>{Escape($@"{Environment.UserDomainName}\{Environment.UserName}")}</UserId>
                  <LogonType>InteractiveToken</LogonType>
                </Principal>
              </Principals>
              <Settings>
                <DisallowStartIfOnBatteries>false</DisallowStartIfOnBatteries>
                <StopIfGoingOnBatteries>false</StopIfGoingOnBatteries>
                <StartWhenAvailable>true</StartWhenAvailable>
                <DeleteExpiredTaskAfter>PT0S</DeleteExpiredTaskAfter>
                <ExecutionTimeLimit>PT0S</ExecutionTimeLimit>
                <Priority>5</Priority>
              </Settings>
              <Actions>
                <Exec>
                  <Command>{Escape(program)}</Command>
                  <Arguments>{Escape(LineOf([.. arguments, Switches.NotificationSwitch, $"{scheduled.Id}"]))}</Arguments>
                  <WorkingDirectory>{Escape(Environment.CurrentDirectory)}</WorkingDirectory>
                </Exec>
              </Actions>
            </Task>
            """;
        var file = $"{NameOf(scheduled)}.xml";
        if (data.Write(file, [.. Encoding.Unicode.Preamble, .. Encoding.Unicode.GetBytes(task)]))
            Schedule("/Create", scheduled, "/XML", Path.Combine(data.Path, file));
    }

    public void Remove(IEnumerable<ScheduledNotification> notifications)
    {
        foreach (var scheduled in notifications)
        {
            Schedule("/Delete", scheduled);
            data.Delete($"{NameOf(scheduled)}.xml");
        }
    }

    private void Schedule(string command, ScheduledNotification scheduled, params string[] more) =>
        DesktopNotifier.Start("schtasks", [command, "/TN", NameOf(scheduled), "/F", .. more])?.Dispose();

    private string NameOf(ScheduledNotification scheduled) => $"reminder-{data.Mark}-{scheduled.Id}";

    private static string TimeOf(DateTimeOffset time) =>
        time.ToLocalTime().ToString("yyyy-MM-dd'T'HH:mm:sszzz", CultureInfo.InvariantCulture);

    /// <summary>Quotes the arguments: Windows passes them as one line, which the program takes apart again.</summary>
    private static string LineOf(IEnumerable<string> arguments) =>
        string.Join(' ', arguments.Select(static argument => $"\"{Special().Replace(argument, @"\$0")}\""));

    /// <summary>What has to be escaped: quotes, and the backslashes that lead up to one or to the end.</summary>
    [GeneratedRegex(@"\\(?=\\*(""|\z))|""")]
    private static partial Regex Special();
}
