/*
 * Launches the built game through `dotnet` as a child process and judges it by its exit code and
 * by what it leaves in a temporary data folder. `Start` supplies the headless switches and that
 * folder, and each test adds its own. Tests that need signals or a device of Unix systems skip
 * themselves where these are missing.
 */
using System.Diagnostics;

namespace Tarrowind.Bulwarth.Tests.Start;

/// <summary>The program as a process of its own, without a window.</summary>
public class ProgramTests
{
    private readonly DataFolder files = DataFolder.Temporary();

    [Theory]
    [InlineData("TERM")]
    [InlineData("HUP")]
    public async Task A_signal_ends_the_game_as_closing_its_window_does(string signal)
    {
        Assert.SkipWhen(OperatingSystem.IsWindows(), "There is no command that sends a signal.");
        Assert.SkipWhen(await IsIgnored(signal), "Whoever started the tests has this signal ignored, as nohup does.");
        // So many frames would take far longer than the test, so the signal has to end the game.
        using var game = Start("--frames", $"{int.MaxValue}");
        // The save appearing shows that the game is up. Without the check for its exit, a game
        // that failed early would keep this loop waiting for ever.
        while (files.Read("main.state") == null && !game.HasExited)
            await Task.Delay(50);

        await Process.Start("sh", ["-c", $"kill -{signal} {game.Id}"]).WaitForExitAsync();
        await game.WaitForExitAsync();

        Assert.Equal(0, game.ExitCode);
    }

    [Fact]
    public async Task A_folder_that_another_game_holds_is_refused_and_a_try_does_not_touch_it()
    {
        using var held = files.Lock();
        using var second = Start();
        using var trial = Start("--scene", "city");
        await Task.WhenAll(second.WaitForExitAsync(), trial.WaitForExitAsync());

        // A normal game is turned away with code 2, while one that only shows a scene runs to its
        // end with 0. Neither may add a second entry to the folder.
        Assert.Equal((2, 0), (second.ExitCode, trial.ExitCode));
        Assert.Single(Directory.GetFileSystemEntries(files.Path));
    }

    [Fact]
    public async Task A_log_that_cannot_be_written_as_after_closing_the_terminal_costs_no_save()
    {
        Assert.SkipUnless(File.Exists("/dev/full"), "There is no device that refuses every write.");
        // The shell passes the two arguments after the command as `$0` and `$1`. `exec` lets the
        // game take the shell's place, and both output streams go to the device that refuses
        // writes.
        const string Command = """exec dotnet "$0" --headless --data "$1" --frames 240 >/dev/full 2>&1""";
        using var game = Process.Start("sh", ["-c", Command, typeof(Game).Assembly.Location, files.Path]);
        await game.WaitForExitAsync();

        Assert.Equal(0, game.ExitCode);
        Assert.NotEmpty(files.List("cloud"));
    }

    [Fact]
    public async Task Scripted_taps_change_the_last_picture_and_help_starts_nothing()
    {
        var calm = Path.Combine(files.Path, "calm.png");
        var tapped = Path.Combine(files.Path, "tapped.png");
        // Both pictures share scene, wave and size, so that the tap is the one difference in their
        // switches.
        string[] city = ["--scene", "city", "--wave", "7", "--size", "667x375", "--screenshot"];
        Process[] games = [Start([.. city, calm]), Start([.. city, tapped, "--tap", "30:640,350"]), Start("--help")];
        await Task.WhenAll(games.Select(static game => game.WaitForExitAsync()));

        Assert.All(games, static game => Assert.Equal(0, game.ExitCode));
        Assert.NotEqual(File.ReadAllBytes(calm), File.ReadAllBytes(tapped));
        Assert.Null(files.Read("main.state"));
    }

    /// <summary>
    /// Whether this process ignores the signal. If so, a child process ignores it too, and survives sending it to itself.
    /// </summary>
    private static async Task<bool> IsIgnored(string signal)
    {
        using var shell = Process.Start("sh", ["-c", $"kill -{signal} $$"]);
        await shell.WaitForExitAsync();
        return shell.ExitCode == 0;
    }

    private Process Start(params string[] switches)
    {
        string[] arguments = [typeof(Game).Assembly.Location, "--headless", "--data", files.Path, .. switches];
        var game = Process.Start(
            new ProcessStartInfo("dotnet", arguments) { RedirectStandardOutput = true, RedirectStandardError = true })!;
        // Both streams are drained although nobody reads the text: a child whose pipe is full
        // would block, and waiting for its exit would never end.
        game.BeginOutputReadLine();
        game.BeginErrorReadLine();
        return game;
    }
}
