/*
 * Turns the command line into settings, starts one ServerHost with them and keeps it running until
 * SIGINT or SIGTERM arrives. The signal handler and Main share a task source: the handler
 * completes it, Main wakes, and the server is disposed on the way out. The exit code is 0 after a
 * signal, 1 if the server can't start and 2 if the arguments can't be used.
 */
using System.Runtime.InteropServices;

namespace Tarrowind.LocalServer;

/// <summary>Runs the servers as a program of their own, so that several games can meet.</summary>
internal static class Program
{
    private const string Usage = """
        --urls ADDRESS[;ADDRESS]  where to listen (default http://127.0.0.1:5080)
        --data DIR                where the database lies (default ./server-data)
        --content DIR             the folder that holds config/, server/ and texts/
        --country XX              where the players are (default: this machine's country)
        --share-saves             let games fetch exported saves; a save holds its player's key
        --force-update            tell every game that starts that it is too old to be played
        --announce TEXT           tell all clans something, in their chats
        --empty                   begin a new database without the sample clans and players
        """;

    private static async Task<int> Main(string[] arguments)
    {
        if (Read(arguments) is not { } settings)
        {
            Console.Error.WriteLine(Usage);
            return 2;
        }

        var stop = new TaskCompletionSource();
        // Registered before the server starts, so that a signal during the start isn't lost: the
        // task is then already complete, and the server closes as soon as it is up.
        using var interrupt = PosixSignalRegistration.Create(PosixSignal.SIGINT, Stop);
        using var terminate = PosixSignalRegistration.Create(PosixSignal.SIGTERM, Stop);
        try
        {
            await using var server = await ServerHost.Start(settings);
            Console.WriteLine($"Listening on {server.Address}");
            await stop.Task;
            return 0;
        }
        catch (ServerStartException failure)
        {
            Console.Error.WriteLine(failure.Message);
            return 1;
        }

        void Stop(PosixSignalContext signal)
        {
            // Keeps the runtime from ending the process at once, which would skip the disposal of
            // the server. A second signal is harmless, because TrySetResult ignores it.
            signal.Cancel = true;
            stop.TrySetResult();
        }
    }

    private static ServerSettings? Read(ReadOnlySpan<string> arguments)
    {
        var settings = new ServerSettings("server-data")
        {
            Urls = "http://127.0.0.1:5080",
            SharesSaves = false,
            Log = Console.Error.WriteLine,
        };
        // Each turn matches the front of the span and cuts off what it used: "--empty --data x"
        // takes one argument, then two. If an option is repeated, the last one wins.
        while (!arguments.IsEmpty)
        {
            (settings, var used) = arguments switch
            {
                ["--urls", var urls, ..] => (settings with { Urls = urls }, 2),
                ["--data", var folder, ..] => (settings with { DataFolder = folder }, 2),
                ["--content", var folder, ..] => (settings with { ContentFolder = folder }, 2),
                ["--country", { Length: 2 } country, ..] => (settings with { Country = country }, 2),
                ["--share-saves", ..] => (settings with { SharesSaves = true }, 1),
                ["--force-update", ..] => (settings with { Flags = new() { NeedForcedUpdate = true } }, 1),
                ["--announce", { Length: > 0 } text, ..] => (settings with { Announcement = text }, 2),
                ["--empty", ..] => (settings with { HasSampleWorld = false }, 1),
                _ => (settings, 0),
            };
            // Nothing matched: an unknown option, one that lacks its value, or a value of the
            // wrong length, such as "--country USA".
            if (used == 0)
                return null;

            arguments = arguments[used..];
        }

        return settings;
    }
}
