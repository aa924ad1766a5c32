using System.ComponentModel;
using System.Diagnostics;

namespace Tarrowind.Engine.Hosting;

/// <summary>The desktop's own way to show a notification, where it has a program for that.</summary>
/// <remarks>Texts may come from a server. They are arguments of the program, never part of a command or script.</remarks>
internal static class DesktopNotifier
{
    public static void Show(string sender, string title, string text)
    {
        if (OperatingSystem.IsLinux())
            Start("notify-send", ["--app-name", sender, "--", title, text])?.Dispose();
        else if (OperatingSystem.IsMacOS())
            Start("osascript",
            [
                "-e", "on run argv", "-e", "display notification (item 2 of argv) with title (item 1 of argv)", "-e", "end run",
                "--", title, text,
            ])?.Dispose();
    }

    /// <summary>Shows a notification and waits until the player has followed or removed it, where the desktop tells.</summary>
    /// <returns>Whether the player has followed it.</returns>
    public static bool Ask(string sender, string title, string text)
    {
        const string Follow = "default";
        using var notifier = OperatingSystem.IsLinux()
            ? Start("notify-send", ["--app-name", sender, "--action", $"{Follow}={sender}", "--", title, text])
            : null;
        var answer = notifier?.StandardOutput.ReadToEnd().Trim();
        notifier?.WaitForExit();
        // An older one knows no actions.
        if (notifier is not { ExitCode: 0 })
            Show(sender, title, text);
        return answer == Follow;
    }

    /// <returns>Null when there is no such program.</returns>
    internal static Process? Start(string program, IEnumerable<string> arguments)
    {
        try
        {
            return Process.Start(new ProcessStartInfo(program, arguments)
            {
                RedirectStandardOutput = true, RedirectStandardError = true,
            });
        }
        catch (Win32Exception)
        {
            return null;
        }
    }
}
