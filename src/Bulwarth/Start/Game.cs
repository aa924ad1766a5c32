using Tarrowind.Bulwarth.Core;
using Tarrowind.GameCore.Features.Analytics;
using Tarrowind.GameCore.Features;
using Tarrowind.GameCore.Features.Clans;
using Tarrowind.Vavodazev;

namespace Tarrowind.Bulwarth.Start;

/// <summary>What is played, and in front of it and behind it the framework.</summary>
public sealed class Game : SceneObject
{
    private readonly GCConfig config = new();

    /// <summary>The whole game, as the player left it.</summary>
    /// <param name="server">The one to play with; null to play offline.</param>
    public Game(Uri? server = null) : this(server, hasOwnServer: false) { }

    private Game(Uri? server, bool hasOwnServer)
    {
        config.Deployment.Server = server;
        var core = new CoreCanvasController();
        var controller = new CoreSceneController(core);
        Compose(controller.SceneLoader, core, controller, hasOwnServer ? [new BuiltInServer(this, config.Deployment)] : []);
    }

    /// <summary>A scene that asks for no player and no server.</summary>
    public Game(SceneObject scene)
    {
        var core = new CoreCanvasController();
        Compose(scene, core, new NoPlayer(core));
    }

    /// <summary>The whole game with the servers inside it.</summary>
    public static Game WithOwnServer() => new(null, hasOwnServer: true);

    private static FeatureStorage BuildFeatures(GCConfig config, GCBehaviour root) =>
        FeatureStorageBuilder.Build(config, root, new ClansFeature(new ClansFeatureConfig(), config.Deployment, root));

    private void Compose(SceneObject scene, CoreCanvasController core, AppController controller, params ResourceCache[] awaited)
    {
        Add(scene);
        Add(core);
        AddComponent(new GCBehaviour(config, BuildFeatures, awaited));
        AddComponent(new CrashReports());
        AddComponent(controller);
        AddComponent(new GameDropItemViewBuilder());
    }

    private sealed class NoPlayer(CoreCanvasController core) : AppController(core)
    {
        protected override void InitGame(Block<IGameAdapter?> onSuccess, FailBlock onFail) => onSuccess(null);

        protected override void LaunchGame() { }
    }
}
