using System.Reflection;
using Tarrowind.GameCore.Features.SaveExchange;
using Tarrowind.GameCore.Tests.Frame;
using Tarrowind.GameServer;
using Tarrowind.Referals;

namespace Tarrowind.GameCore.Tests.Backend;

/// <summary>The basic features and the clients of time, players, referrals and save exchange, started as in a game.</summary>
internal sealed class OnlineGame
{
    private static readonly Library library = new(Library.Folder, DeviceScreen.SmallestStep);

    private readonly Controller controller;

    /// <param name="files">The player's; null for a new player.</param>
    /// <param name="time">Settings of the trusted time; null for the defaults.</param>
    public OnlineGame(TestServer server, DataFolder? files = null, TimeModuleParams? time = null)
    {
        Host = server.NewHost(library, files);
        controller = new Controller(Canvas);
        var root = new GCBehaviour(server.Config with { Chronometer = time ?? new() }, static (config, root) =>
            FeatureStorageBuilder.BuildBasics(config, root,
                new GameServerFeature(config.GameServer, config.Deployment, root),
                new ReferralsFeature(config.Referrals, config.Deployment, root),
                new SaveExchangeFeature(config.SaveExchange, config.Deployment, root)));
        Host.Show(new SceneObject { Children = [Canvas], Components = [root, controller] });
        Features = KRGC.Features;
        RunUntilItWaits();
    }

    public HeadlessHost Host { get; }

    public CoreCanvasController Canvas { get; } = new();

    public IFeatureStorage Features { get; }

    public ChronometerFeature Clock => Features.Chronometer();

    public bool HasStarted => controller.IsInitialized;

    /// <summary>Presses the button of the alert that keeps the game from starting.</summary>
    public void Retry()
    {
        Host.Run(1);
        Host.Tap(Canvas.AlertsRoot.All<Button>().Single());
        Host.Run(1);
        RunUntilItWaits();
    }

    private void RunUntilItWaits()
    {
        for (var frame = 0; frame < 30 * 60 && !HasStarted && !Canvas.AlertsRoot.All<Button>().Any(); frame++)
            Host.NextFrame();
    }

    private sealed class Controller(CoreCanvasController canvas) : AppController(canvas)
    {
        protected override Task<Reply<IGameAdapter?>> InitGame() =>
            Task.FromResult(new Reply<IGameAdapter?>(DispatchProxy.Create<IGameAdapter, Nobody>()));

        protected override void LaunchGame() { }
    }
}
