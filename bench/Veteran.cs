using Tarrowind.Bulwarth.Start;
using Tarrowind.Bulwarth.World;

namespace Tarrowind.Bench;

/// <summary>Takes a new player of the real game, with its servers, straight to a city in which every building is open.</summary>
internal static class Veteran
{
    private const int Wave = 22;

    public static WorldManagers Arrive(HeadlessHost host)
    {
        var game = host.Show(Game.WithOwnServer());
        host.Run(1);
        host.Tap(333, 48);
        host.Run(3);

        var world = game.All<WorldSceneController>().Single().Managers;
        foreach (var tutorial in world.Tutorial.State.Tutorials)
            while (tutorial.IsActive)
                tutorial.IncreaseStep();
        // Leaves the first battle for the city. The castle is always the first, to keep results comparable with earlier ones.
        world.Battles.ReplaceWave(Wave, world.Config);
        world.Battles.Castle = 1;
        host.Run(2);
        return world;
    }
}
