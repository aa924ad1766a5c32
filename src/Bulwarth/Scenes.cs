using Tarrowind.Bulwarth.Battle.View;
using Tarrowind.Bulwarth.Opening;
using Tarrowind.Engine.Hosting;
using Tarrowind.Engine.Objects;

namespace Tarrowind.Bulwarth;

/// <summary>Everything that the game can start with: <c>--scene NAME</c>.</summary>
public static class Scenes
{
    public static SceneList<SceneObject> All(Switches switches) => new()
    {
        { "opening", () => new OpeningScene() },
        { "battle", () => BattleScene.Of(switches["wave"] ?? 1, switches["seed"] ?? Random.Shared.Next()) },
    };
}
