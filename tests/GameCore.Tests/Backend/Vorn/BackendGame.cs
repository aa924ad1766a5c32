using Tarrowind.GameCore.Features.AppUpdate;
using Tarrowind.GameCore.Features.Vorn;
using Tarrowind.Vorn;

namespace Tarrowind.GameCore.Tests.Backend.Vorn;

/// <summary>A game of nothing but the framework and its backend client, started like any other.</summary>
internal sealed class BackendGame
{
    private static readonly Library library = new(Library.Folder, DeviceScreen.SmallestStep);

    private readonly Controller controller;

    /// <summary>Plays until the game has started or an alert stops it.</summary>
    /// <param name="files">The player's; null for a new player.</param>
    /// <param name="machine">Changes the platform before anything starts.</param>
    /// <param name="keys">The keys of the services; null for those that come with the game.</param>
    public BackendGame(
        TestServer server, DataFolder? files = null, Configuration? settings = null, Action<Stage>? machine = null,
        JSONNode? keys = null)
    {
        Host = server.NewHost(library, files);
        machine?.Invoke(Host.Stage);
        controller = new Controller(Canvas);
        var config = server.Config with
        {
            Deployment = new Deployment(keys) { Server = server.Address },
            Vorn = new VornFeatureConfig { Configuration = settings ?? new Configuration() },
        };
        Host.Show(new SceneObject { Children = [Canvas], Components = [new GCBehaviour(config, Features), controller] });
        Vorn = KRGC.Features.Vorn()!;
        RunUntil(() => IsStarted || Alerts.Count > 0);
    }

    public HeadlessHost Host { get; }

    public CoreCanvasController Canvas { get; } = new();

    public VornFeature Vorn { get; }

    public bool IsStarted => controller.IsInitialized;

    /// <summary>Everything that the alert on the screen says.</summary>
    public List<Phrase> Alerts => [.. Canvas.AlertsRoot.All<Label>().Select(static label => label.Text)];

    /// <summary>Plays until the condition holds. Fails after 90 seconds of game time.</summary>
    public void RunUntil(Func<bool> isOver)
    {
        for (var frames = 0; !isOver(); frames++)
        {
            Assert.True(frames < 90 * 60, "The game waits for ever.");
            Host.NextFrame();
        }
    }

    public void Tap(Phrase words) => Host.Answer(words);

    private static FeatureStorage Features(GCConfig config, GCBehaviour root) => FeatureStorageBuilder.BuildBasics(config, root,
        new VornFeature(config.Vorn, config.Deployment, root.Stage), new AppUpdateFeature(config.AppUpdate, root.Stage));

    private sealed class Controller(CoreCanvasController canvas) : AppController(canvas)
    {
        protected override Task<Reply<IGameAdapter?>> InitGame() => Task.FromResult(new Reply<IGameAdapter?>(null));

        protected override void LaunchGame() { }
    }
}
