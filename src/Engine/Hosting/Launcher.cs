using System.Diagnostics;

namespace Tarrowind.Engine.Hosting;

/// <summary>Starts programs the way their switches ask for: in a window or without one, for as long as wanted.</summary>
public static class Launcher
{
    private const int CannotStart = 2, HeadlessFrames = 60;

    /// <summary>Reads the switches. What keeps the program from starting is told in a sentence, not in a stack trace.</summary>
    /// <param name="arguments">The command line without the program's name.</param>
    /// <param name="ownNumbers">Further switches that this program knows.</param>
    /// <param name="play">Returns when the program is over.</param>
    /// <returns>The exit code.</returns>
    public static int Start(string[] arguments, string[] ownNumbers, Action<Switches> play)
    {
        try
        {
            play(new Switches(arguments, ownNumbers));
            return 0;
        }
        catch (StartException error)
        {
            Console.Error.WriteLine(error.Message);
            return CannotStart;
        }
    }

    /// <param name="title">What the window is called.</param>
    /// <param name="switches">How to play.</param>
    /// <param name="scene">Makes the first scene, while other threads already draw the pictures for it.</param>
    public static void Play(string title, Switches switches, Func<SceneObject> scene)
    {
        if (switches.IsHeadless)
            PlayHeadless(switches, scene);
        else
            PlayInWindow(title, switches, scene);
    }

    private static void PlayHeadless(Switches switches, Func<SceneObject> scene)
    {
        var host = new HeadlessHost(size: switches.Size, data: switches.DataFolder is { } data ? new DataFolder(data) : null)
        {
            IsForgiving = true,
        };
        Prepare(host.Stage, switches, scene);
        for (var frame = switches.Frames ?? HeadlessFrames; frame > 0 && !host.Stage.Application.IsEnding; frame--)
            host.NextFrame();
        if (switches.Screenshot is { } path)
            host.SavePicture(path);
        host.Close();
    }

    private static void PlayInWindow(string title, Switches switches, Func<SceneObject> scene)
    {
        bool isRestarting;
        var data = switches.DataFolder is { } folder ? new DataFolder(folder) : DataFolder.For(title);
        using (data.Hold())
        using (var host = new WindowHost(title, switches.Size, data, switches.Link))
        {
            Prepare(host.Stage, switches, scene);
            host.Run(switches.Frames);
            if (switches.Screenshot is { } path)
                host.SavePicture(path);
            isRestarting = host.Stage.Application.IsRestarting;
        }

        if (isRestarting)
            StartAgain();
    }

    private static void Prepare(Stage stage, Switches switches, Func<SceneObject> scene)
    {
        if (switches.Taps.Count > 0)
            stage.Root.AddComponent(new TapScript(switches.Taps));
        stage.Root.Add(scene());
    }

    private static void StartAgain()
    {
        var program = Environment.ProcessPath!;
        var line = Environment.GetCommandLineArgs();
        // Started as "dotnet Game.dll", the program itself is an argument.
        var isShared = Path.GetFileNameWithoutExtension(program) == "dotnet";
        Process.Start(program, isShared ? line : line[1..]);
    }
}
