using Tarrowind.LocalServer;

namespace Tarrowind.Bulwarth.Start;

/// <summary>
/// Runs the servers inside the game's own process, on a free port of this machine. They start while the opening picture shows,
/// and the features wait for them. If they can't start, the game plays offline.
/// </summary>
/// <param name="owner">Gives access to the stage, and waits for the start.</param>
/// <param name="deployment">Receives the server's address.</param>
public sealed class BuiltInServer(Behaviour owner, Deployment deployment)
{
    /// <summary>The server's folder, inside the player's data folder.</summary>
    public const string Folder = "server";

    private const string PortKey = "server_port";
    private const int AnyPort = 0;
    private const float LongestStartSeconds = 60;

    /// <returns>Completes when the server has started, failed or taken too long.</returns>
    public async Task Start()
    {
        var platform = owner.Stage.Platform;
        // Prefers the last run's port, which invitations and open web pages contain.
        var port = platform.Preferences.Int(PortKey) is int last and > 0 and <= ushort.MaxValue ? last : AnyPort;
        // If the country is unknown, as in a game without a window, assumes the US, where the game needn't ask for consent.
        var country = platform.Device.Country is "" ? "US" : null;
        var starting = Task.Run(() => StartHost(Path.Combine(platform.Folder.Path, Folder), port, platform.Date, country));
        // Closes the server last and waits for it, so that the next start finds the database closed. That includes a server that
        // started too late to be used.
        owner.Stage.Application.Listen(int.MaxValue, quitting: () =>
        {
            if (starting.IsCompletedSuccessfully)
                starting.GetAwaiter().GetResult().Host.DisposeAsync().AsTask().GetAwaiter().GetResult();
        });
        await owner.WaitFor(Wait.ForAnswer(starting, LongestStartSeconds));

        if (starting.IsCompletedSuccessfully)
        {
            deployment.Server = (await starting).Address;
            platform.Preferences.Set(PortKey, deployment.Server.Port);
        }
        else
            Log.Warning($"The game plays offline. {starting.Exception?.InnerException?.Message ?? "The server is too slow."}");
    }

    /// <summary>A method of its own, so that the server's assemblies are not loaded on the main loop.</summary>
    private static async Task<(IAsyncDisposable Host, Uri Address)> StartHost(
        string folder, int port, TimeProvider date, string? country)
    {
        try
        {
            var host = await ServerHost.Start(new ServerSettings(folder)
            {
                Urls = $"http://127.0.0.1:{port}", Time = date, Country = country,
                Log = static line => Log.Error($"Server: {line}"),
            });
            return (host, new Uri(host.Address));
        }
        catch (ServerStartException) when (port != AnyPort)
        {
            return await StartHost(folder, AnyPort, date, country);
        }
    }
}
