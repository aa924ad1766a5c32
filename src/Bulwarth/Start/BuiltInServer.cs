using Tarrowind.LocalServer;
using Tarrowind.Vavodazev;

namespace Tarrowind.Bulwarth.Start;

/// <summary>
/// The servers, inside the game's own process and on a free port of this machine. They start while the opening picture shows,
/// and the features wait for them. When they cannot start, the game plays offline.
/// </summary>
/// <param name="owner">Its frames drive the start.</param>
/// <param name="deployment">Is told the address.</param>
public sealed class BuiltInServer(Behaviour owner, Deployment deployment) : ResourceCache
{
    /// <summary>Below the player's data folder.</summary>
    public const string Folder = "server";

    private const float LongestStartSeconds = 10;

    protected override Task Load()
    {
        var over = new TaskCompletionSource();
        owner.Start(Start(over));
        return over.Task;
    }

    /// <summary>A method of its own, so that the server's assemblies are not loaded on the main loop.</summary>
    private static async Task<(IAsyncDisposable Host, Uri Address)> StartHost(string folder, TimeProvider date)
    {
        var settings = new ServerSettings(folder) { Time = date, Log = static line => Log.Warning($"Server: {line}") };
        var host = await ServerHost.Start(settings);
        return (host, new Uri(host.Address));
    }

    private IEnumerable<Wait?> Start(TaskCompletionSource over)
    {
        var platform = owner.Stage.Platform;
        var starting = Task.Run(() => StartHost(Path.Combine(platform.Folder.Path, Folder), platform.Date));
        yield return Wait.ForAnswer(starting, LongestStartSeconds);

        if (starting.IsCompletedSuccessfully)
        {
            (var host, deployment.Server) = starting.GetAwaiter().GetResult();
            // Last of all, and to the end: the next start finds the database closed.
            owner.Stage.Application.Listen(int.MaxValue, quitting: () => host.DisposeAsync().AsTask().GetAwaiter().GetResult());
        }
        else
            Log.Warning($"The game plays offline. {starting.Exception?.InnerException?.Message ?? "The server is too slow."}");
        over.SetResult();
    }
}
