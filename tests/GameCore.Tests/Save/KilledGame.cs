using System.Diagnostics;
using System.Runtime.CompilerServices;

namespace Tarrowind.GameCore.Tests.Save;

/// <summary>
/// A game in a process of its own that does nothing but save, until it is killed. It numbers its saves. It prints the number of
/// the save that it found at the start, and of each that it begins or finishes.
/// </summary>
internal static class KilledGame
{
    /// <summary>
    /// The environment variable with the folder of the player's files. Started with it, the test program becomes this game.
    /// </summary>
    private const string Files = "SAVE_UNTIL_KILLED";

    /// <summary>The game quits after this many saves, in case the test that should kill it was itself killed.</summary>
    private const int MostSaves = 1000;

    private const int Letters = 200_000;

    public static Process Start(DataFolder files)
    {
        var program = Path.ChangeExtension(typeof(KilledGame).Assembly.Location, OperatingSystem.IsWindows() ? "exe" : null);
        var start = new ProcessStartInfo(program) { RedirectStandardOutput = true, Environment = { [Files] = files.Path } };
        return Process.Start(start)!;
    }

    [ModuleInitializer]
    internal static void SaveUntilKilled()
    {
        if (Environment.GetEnvironmentVariable(Files) is not { } folder)
            return;
        Log.Writer = static (_, _) => { };
        var game = new WordGame(new DataFolder(folder));
        var number = game.Word == "" ? 0 : int.Parse(game.Word.TrimStart('.'));
        Console.WriteLine($"found {number}");
        for (var last = number + MostSaves; number < last;)
        {
            Console.WriteLine($"begins {++number}");
            game.Word = number.ToString().PadLeft(Letters, '.');
            game.Host.Await(game.Saving.Save(new SaveOptions()));
            Console.WriteLine($"done {number}");
        }

        Environment.Exit(0);
    }
}
