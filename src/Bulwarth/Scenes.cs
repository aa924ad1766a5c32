using Tarrowind.Bulwarth.Shell;
using Tarrowind.Engine.Hosting;
using Tarrowind.Engine.Objects;

namespace Tarrowind.Bulwarth;

/// <summary>Everything that the game can start with: <c>--scene NAME</c>.</summary>
public static class Scenes
{
    public static SceneList<SceneObject> All(Switches switches) => new()
    {
        { "opening", Campaign.FromTheCastle },
        { "battle", () => Campaign.FromWave(switches["wave"] ?? 1, switches["seed"] ?? Random.Shared.Next()) },
    };
}
