using System.ComponentModel;
using System.Diagnostics;

namespace Tarrowind.Engine.Hosting;

/// <summary>The desktop's own way to show a notification, where it has a program for that.</summary>
internal static class DesktopNotifier
{
    /// <summary>Texts may come from a server. They are arguments of the program, never part of a command or script.</summary>
    public static void Show(string sender, string title, string text)
    {
        ProcessStartInfo? start =
            OperatingSystem.IsLinux() ? new("notify-send", ["--app-name", sender, "--", title, text])
            : OperatingSystem.IsMacOS() ? new("osascript",
            [
                "-e", "on run argv", "-e", "display notification (item 2 of argv) with title (item 1 of argv)", "-e", "end run",
                "--", title, text,
            ])
            : null;
        try
        {
            if (start != null)
                Process.Start(start)?.Dispose();
        }
        catch (Win32Exception)
        {
            // There is no such program. The window still asks for attention.
        }
    }
}
