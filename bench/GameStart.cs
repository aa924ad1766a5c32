using System.Diagnostics;
using Tarrowind.Engine.Platform;

namespace Tarrowind.Bench;

/// <summary>Runs the built game as a process of its own, and measures its start-up time, CPU load and memory.</summary>
internal static class GameStart
{
    private const int Starts = 5, SettlingSeconds = 5, WatchedSeconds = 5;

    /// <summary>Points the game to a port where nothing listens, as if its server were down.</summary>
    private const string NoServer = "--server http://127.0.0.1:1";

    /// <summary>Taps the opening scene's play button at once. The city opens after a moment of cheering.</summary>
    private const string Enter = "--tap 2:333,48";

    private static readonly string data = Path.Combine(Path.GetTempPath(), "bulwarth-bench");

    public static void Measure(Table table)
    {
        SaveVeteran();
        table.Add("first picture", $"{SecondsOf("", until: "The scene Loading is open"):0.00} s");
        table.Add("ready to enter, with the server", $"{SecondsOf("", until: "The game is ready"):0.00} s");
        table.Add("  without one", $"{SecondsOf(NoServer, until: "The game is ready"):0.00} s");
        table.Add("the city, entered at once", $"{SecondsOf(Enter, until: "The scene City is open"):0.00} s");
        table.Add("  as a try", $"{SecondsOf("--scene city", until: "The scene City is open"):0.00} s");
        Watch(table, "the opening", "");
        Watch(table, "the same without a server", NoServer);
        Watch(table, "the city", Enter);
        Watch(table, "the same as a try", "--scene city --wave 3");
        foreach (var wave in BattleFrames.Waves)
            // If the wave has tasks, the tap closes their list, so that the battle begins.
            Watch(table, $"wave {wave}", $"--scene battle --wave {wave} --tap 60:333,125");
    }

    private static void SaveVeteran()
    {
        if (Directory.Exists(data))
            Directory.Delete(data, recursive: true);
        var host = new HeadlessHost(data: new DataFolder(data));
        Veteran.Arrive(host);
        host.Close();
    }

    /// <summary>The median time from launch to a line of the log, over several starts.</summary>
    /// <param name="until">The line to wait for.</param>
    private static double SecondsOf(string switches, string until)
    {
        var seconds = new double[Starts];
        for (var i = 0; i < Starts; i++)
        {
            var watch = Stopwatch.StartNew();
            using var game = Start(switches);
            while ((game.StandardOutput.ReadLine() ?? throw new InvalidOperationException($"No line said: {until}")) != until)
                continue;
            seconds[i] = watch.Elapsed.TotalSeconds;
            game.Kill();
            game.WaitForExit();
        }

        Array.Sort(seconds);
        return seconds[Starts / 2];
    }

    private static void Watch(Table table, string what, string switches)
    {
        using var playing = Start(switches);
        playing.WaitForExit(TimeSpan.FromSeconds(SettlingSeconds));
        var before = playing.TotalProcessorTime;
        playing.WaitForExit(TimeSpan.FromSeconds(WatchedSeconds));
        playing.Refresh();
        table.Add($"{what}: processor", $"{(playing.TotalProcessorTime - before).TotalSeconds / WatchedSeconds:0 %}");
        table.AddMemory("  memory", playing);
        playing.Kill();
        // Waits for the exit, as the next game uses the same data folder.
        playing.WaitForExit();
    }

    private static Process Start(string switches)
    {
        var program = Path.Combine(AppContext.BaseDirectory, "Bulwarth");
        var game = new ProcessStartInfo(program, $"--size 1334x750 --language en --data {data} {switches}")
        {
            RedirectStandardError = true,
            RedirectStandardOutput = true,
        };
        if (OperatingSystem.IsLinux() && Environment.GetEnvironmentVariable("DISPLAY") == null
            && Environment.GetEnvironmentVariable("WAYLAND_DISPLAY") == null)
            game.Environment["SDL_VIDEO_DRIVER"] = "offscreen";
        return Process.Start(game)!;
    }
}
