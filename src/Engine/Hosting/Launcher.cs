using System.Diagnostics;
using System.Globalization;
using System.Runtime.InteropServices;

namespace Tarrowind.Engine.Hosting;

/// <summary>Starts a program as its command line asks, in a window or without one.</summary>
public static class Launcher
{
    private const int CannotStart = 2, HeadlessFrames = 60;

    /// <summary>The command that starts this program again with the same arguments, except for <c>--note</c>.</summary>
    internal static (string Program, string[] Arguments) OwnCommand
    {
        get
        {
            var program = Environment.ProcessPath!;
            var line = Environment.GetCommandLineArgs();
            // Started as "dotnet Game.dll", the program itself is an argument.
            var isShared = Path.GetFileNameWithoutExtension(program) == "dotnet";
            var notification = Array.IndexOf(line, Switches.NotificationSwitch);
            var arguments = notification < 0 ? line : [.. line[..notification], .. line[(notification + 2)..]];
            return (program, isShared ? arguments : arguments[1..]);
        }
    }

    /// <summary>
    /// Reads the switches and runs the program. If it cannot start, the player gets a sentence, not a stack trace.
    /// </summary>
    /// <param name="arguments">The command line without the program's name.</param>
    /// <param name="ownNumbers">Further switches that this program knows.</param>
    /// <param name="play">Runs the program, and returns when it is over.</param>
    /// <returns>The exit code.</returns>
    public static int Start(string[] arguments, (string Name, string Meaning)[] ownNumbers, Action<Switches> play)
    {
        // Numbers and dates are written alike everywhere: the machine's region only determines the country.
        var culture = (CultureInfo)CultureInfo.CurrentCulture.Clone();
        culture.NumberFormat = NumberFormatInfo.InvariantInfo;
        culture.DateTimeFormat = DateTimeFormatInfo.InvariantInfo;
        CultureInfo.CurrentCulture = CultureInfo.DefaultThreadCurrentCulture = culture;
        try
        {
            if (arguments.Any(static argument => argument is "--help" or "-h"))
                Tell(Switches.Help(ownNumbers), Console.Out, WindowHost.ShowAnswer);
            else
                play(new Switches(arguments, [.. ownNumbers.Select(static number => number.Name)]));
            return Environment.ExitCode;
        }
        catch (StartException error)
        {
            Tell(error.Message, Console.Error, WindowHost.ShowRefusal);
            return CannotStart;
        }
    }

    /// <param name="title">The title of the window.</param>
    /// <param name="scales">Decides how fine the pictures are.</param>
    /// <param name="scene">Makes the first scene, while other threads already prepare its pictures.</param>
    /// <param name="isKept">False for a trial run, which leaves the player's files alone.</param>
    /// <param name="first">The art folders and figures of the first scene, which are read while the window opens.</param>
    public static void Play(
        string title, Switches switches, IScaleSelector scales, Func<SceneObject> scene, bool isKept = true,
        Func<Preferences, string[]>? first = null)
    {
        try
        {
            var data = isKept && switches.DataFolder is { } folder ? new DataFolder(folder)
                : isKept && !switches.IsHeadless ? DataFolder.For(title)
                : DataFolder.Temporary();
            if (switches.Notification is { } notification && !IsFollowed(title, data, notification))
                return;
            bool isRestarting;
            using (data.Lock())
                isRestarting = switches.IsHeadless
                    ? PlayHeadless(switches, data, scales, scene)
                    : PlayInWindow(title, switches, data, scales, scene, first);
            if (isRestarting)
                StartAgain();
        }
        catch (StartException error) when (switches is { IsHeadless: false, Frames: null })
        {
            // Shows a box too, as a player who started the game by its icon has no terminal. A scripted run gets none: it could
            // not close the box.
            Console.Error.WriteLine(error.Message);
            WindowHost.ShowRefusal(title, error.Message);
            Environment.ExitCode = CannotStart;
        }
    }

    /// <summary>
    /// Prints the text. On Windows a program with a window has no console, so a box shows it too, unless the output is piped.
    /// </summary>
    private static void Tell(string text, TextWriter console, Action<string, string> box)
    {
        console.WriteLine(text);
        if (OperatingSystem.IsWindows() && Console.OpenStandardOutput() == Stream.Null)
            box(Path.GetFileName(Environment.ProcessPath)!, text);
    }

    private static bool PlayHeadless(Switches switches, DataFolder data, IScaleSelector scales, Func<SceneObject> scene)
    {
        var host = new HeadlessHost(size: switches.Size, data: data, link: switches.Link, scales: scales) { IsForgiving = true };
        host.Stage.Screen.Notch = switches.Notch ?? default;
        using var signals = Prepare(host.Stage, switches, scene);
        for (var frame = switches.Frames ?? HeadlessFrames; frame > 0 && !host.Stage.Application.IsEnding; frame--)
            host.NextFrame();
        if (switches.Screenshot is { } path)
            host.SavePicture(path);
        host.Close();
        return false;
    }

    /// <returns>Whether the game wants to restart.</returns>
    private static bool PlayInWindow(
        string title, Switches switches, DataFolder data, IScaleSelector scales, Func<SceneObject> scene,
        Func<Preferences, string[]>? first)
    {
        using var host = new WindowHost(title, switches.Size, data, switches.Link, scales, first) { Notch = switches.Notch };
        host.Stage.Platform.OpeningNotification = switches.Notification;
        // A scripted game schedules no notifications, as they would stay on the machine.
        if (switches.Frames == null)
            host.Stage.Platform.Scheduler = SchedulerFor(title, data);
        using var signals = Prepare(host.Stage, switches, scene);
        host.Run(switches.Frames);
        if (switches.Screenshot is { } path)
            host.SavePicture(path);
        return host.Stage.Application.IsRestarting;
    }

    /// <returns>Dispose it to stop treating log-out, shutdown and Ctrl+C as a closed window.</returns>
    private static IDisposable Prepare(Stage stage, Switches switches, Func<SceneObject> scene)
    {
        switches.ChooseLanguage(stage.Library.Terms);
        stage.Application.IsForDeveloper = switches.IsForDeveloper;
        if (switches.Taps.Count > 0)
            stage.Root.AddComponent(new TapScript(switches.Taps));
        stage.Root.Add(scene());
        return R3.Disposable.Combine(QuitOn(PosixSignal.SIGTERM), QuitOn(PosixSignal.SIGINT), QuitOn(PosixSignal.SIGHUP));

        IDisposable QuitOn(PosixSignal signal) => PosixSignalRegistration.Create(signal, received =>
        {
            received.Cancel = true;
            stage.Application.Quit();
        });
    }

    private static IScheduler? SchedulerFor(string title, DataFolder data) =>
        OperatingSystem.IsLinux() ? new UserTimers(title, data)
        : OperatingSystem.IsWindows() ? new ScheduledTasks(title, data)
        : OperatingSystem.IsMacOS() ? new LaunchdJobs(data)
        : null;

    /// <summary>Shows a reminder while the game is closed. Returns whether the player clicked it.</summary>
    private static bool IsFollowed(string title, DataFolder data, int notification)
    {
        var notifications = LocalNotifications.Read(data);
        if (notifications.Find(sent => sent.Id == notification) is not { } sent)
            return false;
        if (!LocalNotifications.IsOutdated(sent, notifications, TimeProvider.System.GetUtcNow())
            && DesktopNotifier.Ask(title, sent.Notification.Title, sent.Notification.Text))
            return true;
        // Last of all, as removing the reminder from the scheduler may make the desktop end this very program.
        SchedulerFor(title, data)?.Remove([sent]);
        return false;
    }

    private static void StartAgain()
    {
        var (program, arguments) = OwnCommand;
        Process.Start(program, arguments);
    }
}
