using Tarrowind.Bulwarth.Core;

namespace Tarrowind.Bulwarth.Start;

/// <summary>What is played, and in front of it and behind it the framework.</summary>
public sealed class Game : SceneObject
{
    /// <summary>The whole game, as the player left it.</summary>
    public Game()
    {
        var core = new CoreCanvasController();
        var controller = new CoreSceneController(core);
        Compose(controller.SceneLoader, core, controller);
    }

    /// <summary>A scene that asks for no player.</summary>
    public Game(SceneObject scene)
    {
        var core = new CoreCanvasController();
        Compose(scene, core, new NoPlayer(core));
    }

    private void Compose(SceneObject scene, CoreCanvasController core, AppController controller)
    {
        Add(scene);
        Add(core);
        AddComponent(new GCBehaviour(new GCConfig(), static (config, root) => FeatureStorageBuilder.Build(config, root)));
        AddComponent(controller);
        AddComponent(new GameDropItemViewBuilder());
    }

    private sealed class NoPlayer(CoreCanvasController core) : AppController(core)
    {
        protected override void InitGame(Block<IGameAdapter?> onSuccess, FailBlock onFail) => onSuccess(null);

        protected override void LaunchGame() { }
    }
}
