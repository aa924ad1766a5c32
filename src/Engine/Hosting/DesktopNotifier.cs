using System.ComponentModel;
using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Tarrowind.Engine.Hosting;

/// <summary>Shows notifications by the desktop's own means.</summary>
/// <remarks>Texts may come from a server, so they are passed as arguments, never as part of a command or script.</remarks>
internal static partial class DesktopNotifier
{
    public static void Show(string sender, string title, string text)
    {
        if (OperatingSystem.IsWindows())
            Task.Run(() => TrayBalloon.Ask(title, text));
        else
            StartShowing(sender, title, text)?.Dispose();
    }

    /// <summary>Shows a notification and waits until the player clicks or removes it, if the desktop reports that.</summary>
    /// <returns>Whether the player clicked it.</returns>
    public static bool Ask(string sender, string title, string text)
    {
        if (OperatingSystem.IsWindows())
        {
            // The scheduler has opened a console window for this program: close it.
            _ = CloseConsole();
            return TrayBalloon.Ask(title, text);
        }

        const string Follow = "default";
        using var notifier = OperatingSystem.IsLinux()
            ? Start("notify-send", ["--app-name", sender, "--action", $"{Follow}={sender}", "--", title, text])
            : null;
        var answer = notifier?.StandardOutput.ReadToEnd().Trim();
        notifier?.WaitForExit();
        if (notifier is { ExitCode: 0 })
            return answer == Follow;

        // Older versions of notify-send have no actions, and macOS has none either.
        using var plain = StartShowing(sender, title, text);
        // Waits, as the desktop may end the notifier together with this program.
        plain?.WaitForExit();
        return false;
    }

    /// <returns>Null when there is no such program.</returns>
    internal static Process? Start(string program, IEnumerable<string> arguments)
    {
        try
        {
            return Process.Start(new ProcessStartInfo(program, arguments)
            {
                RedirectStandardOutput = true, RedirectStandardError = true, CreateNoWindow = true,
            });
        }
        catch (Win32Exception)
        {
            return null;
        }
    }

    private static Process? StartShowing(string sender, string title, string text) =>
        OperatingSystem.IsLinux() ? Start("notify-send", ["--app-name", sender, "--", title, text])
        : OperatingSystem.IsMacOS() ? Start("osascript",
        [
            "-e", "on run argv", "-e", "display notification (item 2 of argv) with title (item 1 of argv)", "-e", "end run",
            "--", title, text,
        ])
        : null;

    [LibraryImport("kernel32", EntryPoint = "FreeConsole")]
    private static partial int CloseConsole();
}
