using Tarrowind.Bulwarth.Core;
using Tarrowind.Bulwarth.UI.Drops;
using Tarrowind.Engine.Objects;
using Tarrowind.GameCore;

namespace Tarrowind.Bulwarth.Shell;

/// <summary>The whole game: the scene that is played, and in front of it and behind it the framework.</summary>
public sealed class Game : SceneObject
{
    public Game(SceneObject scene)
    {
        var core = new CoreCanvasController();
        Children = [scene, core];
        Components =
        [
            new GCBehaviour(new GCConfig(), FeatureStorageBuilder.Build),
            new CoreSceneController(core, scene as Campaign),
            new GameDropItemViewBuilder(),
        ];
    }
}
