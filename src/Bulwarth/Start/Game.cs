using Tarrowind.Bulwarth.Core;
using Tarrowind.Bundler;
using Tarrowind.GameCore.Features.Analytics;
using Tarrowind.GameCore.Features.Clans;
using Tarrowind.GameCore.Scaling;

namespace Tarrowind.Bulwarth.Start;

/// <summary>The root of the program: the game's scenes, the framework's canvas in front of them, and its features.</summary>
public sealed class Game : SceneObject
{
    private readonly GCConfig config = new();
    private readonly ClansFeatureConfig clans = new();
    private readonly BundlerManager bundler;

    /// <summary>The whole game, as the player left it.</summary>
    /// <param name="server">The server's address; null to play offline.</param>
    public Game(Uri? server = null) : this(new GCConfig { Deployment = { Server = server } }, new ClansFeatureConfig()) { }

    /// <summary>The whole game, with features configured differently or switched off.</summary>
    public Game(GCConfig config, ClansFeatureConfig clans, bool hasOwnServer = false)
    {
        this.config = config with { Save = config.Save with { Describe = SavedWaves.Describe } };
        this.clans = clans;
        bundler = new BundlerManager(Library.Folder, config.Deployment);
        var core = new CoreCanvasController();
        var controller = new CoreSceneController(core) { Bundler = bundler };
        Compose(controller.SceneLoader, core, controller, hasOwnServer ? new BuiltInServer(this, config.Deployment).Start : null);
    }

    /// <summary>Shows this scene instead of the player's own game, and uses no server.</summary>
    public Game(SceneObject scene)
    {
        bundler = new BundlerManager(Library.Folder, config.Deployment);
        var core = new CoreCanvasController();
        Compose(scene, core, new NoPlayer(core));
    }

    /// <summary>The whole game with the built-in server.</summary>
    public static Game WithOwnServer() => new(new GCConfig(), new ClansFeatureConfig(), hasOwnServer: true);

    private FeatureStorage BuildFeatures(GCConfig framework, GCBehaviour root) =>
        FeatureStorageBuilder.Build(framework, root,
            clans.Enabled ? [new ClansFeature(clans, framework.Deployment, bundler, root)] : []);

    private void Compose(SceneObject scene, CoreCanvasController core, AppController controller, Func<Task>? ownServer = null)
    {
        Add(scene);
        Add(core);
        AddComponent(bundler);
        AddComponent(new GCBehaviour(config, BuildFeatures, new CoreCache(this), new GameCache(this, "opening", "battle-button"))
        {
            OwnServer = ownServer,
        });
        AddComponent(new CrashReports());
        AddComponent(controller);
        AddComponent(new GameDropItemViewBuilder());
    }

    private sealed class NoPlayer(CoreCanvasController core) : AppController(core)
    {
        protected override Task<Reply<IGameAdapter?>> InitGame() => Task.FromResult(new Reply<IGameAdapter?>(null));

        protected override void LaunchGame() { }
    }
}
