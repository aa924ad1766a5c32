using System.Diagnostics;

namespace Tarrowind.Bench;

/// <summary>The built game, started as a player starts it. Without a display it plays where nobody sees it.</summary>
internal static class GameStart
{
    private const int Starts = 5, SettlingSeconds = 5, WatchedSeconds = 5;

    public static void Measure(Table table)
    {
        var seconds = new double[Starts];
        for (var i = 0; i < Starts; i++)
        {
            var watch = Stopwatch.StartNew();
            using var game = Start("--frames 1");
            game.WaitForExit();
            seconds[i] = watch.Elapsed.TotalSeconds;
        }

        Array.Sort(seconds);
        table.Add("first picture, and the end", $"{seconds[Starts / 2]:0.00} s");

        using var playing = Start("");
        playing.WaitForExit(TimeSpan.FromSeconds(SettlingSeconds));
        var before = playing.TotalProcessorTime;
        playing.WaitForExit(TimeSpan.FromSeconds(WatchedSeconds));
        playing.Refresh();
        table.Add("processor while it plays", $"{(playing.TotalProcessorTime - before).TotalSeconds / WatchedSeconds:0 %}");
        table.Add("memory", $"{playing.WorkingSet64 / 1e6:0} MB");
        playing.Kill();
    }

    private static Process Start(string switches)
    {
        var data = Path.Combine(Path.GetTempPath(), "bulwarth-bench");
        var program = Path.Combine(AppContext.BaseDirectory, "Tarrowind.Bulwarth");
        var game = new ProcessStartInfo(program, $"--size 1334x750 --data {data} {switches}")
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
