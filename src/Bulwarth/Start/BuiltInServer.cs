using Tarrowind.LocalServer;

namespace Tarrowind.Bulwarth.Start;

/// <summary>
/// The servers, inside the game's own process and on a free port of this machine. They start while the opening picture shows,
/// and the features wait for them. When they cannot start, the game plays offline.
/// </summary>
/// <param name="owner">Its frames drive the start.</param>
/// <param name="deployment">Is told the address.</param>
public sealed class BuiltInServer(Behaviour owner, Deployment deployment)
{
    /// <summary>Below the player's data folder.</summary>
    public const string Folder = "server";

    private const string PortKey = "server_port";
    private const int AnyPort = 0;
    private const float LongestStartSeconds = 60;

    /// <returns>Ends when the server has started or given up.</returns>
    public async Task Start()
    {
        var platform = owner.Stage.Platform;
        // That of the last run while it is free: invitations and pages open in a browser name it.
        var port = platform.Preferences.Int(PortKey) is int last and > 0 and <= ushort.MaxValue ? last : AnyPort;
        // A game that knows no country, as none does without a window, is in one that asks for no consent.
        var country = platform.Device.Country is "" ? "US" : null;
        var starting = Task.Run(() => StartHost(Path.Combine(platform.Folder.Path, Folder), port, platform.Date, country));
        // Last of all, and to the end: the next start finds the database closed. A server that came too late is closed too.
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
