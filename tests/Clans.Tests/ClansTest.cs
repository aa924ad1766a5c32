using Tarrowind.GameCore.Networking;
using Tarrowind.LocalServer.Hosting;

namespace Tarrowind.Clans.Tests;

/// <summary>Plays real clients against the real server, without a window.</summary>
public abstract class ClansTest : IDisposable
{
    /// <summary>As many faults as it takes to make a request fail for good.</summary>
    protected const int AllTries = NetworkApiRequest.MostTries;

    private static readonly Library library = new(Library.Folder, DeviceScreen.SmallestStep);

    private ClansPlayground? world;

    /// <summary>Has only the modules of the shipped game.</summary>
    protected static ClansPlayground AsShipped => new() { Configure = static _ => { } };

    protected HeadlessHost Host { get; } = new(library);

    protected ClansPlayground World => world ?? throw new InvalidOperationException("The test is not playing yet.");

    protected Faults Faults => World.Server.Faults;

    public void Dispose()
    {
        world?.Destroy();
        Host.NextFrame();
        GC.SuppressFinalize(this);
    }

    protected static async Task<T> Succeeds<T>(Task<Reply<T>> operation)
    {
        var reply = await operation;
        Assert.Null(reply.Failure);
        return reply.Value!;
    }

    protected static async Task Fails<T>(long code, Task<Reply<T>> operation) =>
        Assert.Equal(code, (await operation).Failure?.Code);

    /// <summary>Runs the script on the main loop once the playground is ready, and plays frames until it ends.</summary>
    protected void Play(Func<Task> script, ClansPlayground? playground = null)
    {
        world = Host.Show(playground ?? new ClansPlayground());
        Host.Await(Run());

        async Task<Null> Run()
        {
            await World.Ready;
            await script();
            return Null.Value;
        }
    }

    /// <summary>Waits in frame time; by default, long enough for background work to finish.</summary>
    protected Task Pause(float seconds = 0.5f) => Host.Stage.DelayReal(seconds);

    /// <summary>How often the clans server has got this command.</summary>
    protected int CountOf(string path) => World.Server.Requests.To($"/clans/{path}").Count;

    /// <summary>Adds players other than the one on the screen. The first founds a public clan, and the others join it.</summary>
    protected async Task<SamplePlayer[]> ClanOf(params string[] nicknames)
    {
        var players = new List<SamplePlayer>();
        foreach (var nickname in nicknames)
        {
            players.Add(await World.AddPlayer(nickname));
            await (players.Count == 1 ? players[0].Found($"Clan of {nickname}") : players[^1].Join(players[0].State.Clan!));
        }

        await Task.WhenAll(players.Select(static player => player.Refresh()));
        await Pause();
        return [.. players];
    }
}
