namespace Tarrowind.Bulwarth.Battle.Model.Systems.Units;

/// <summary>Frees the platform of a defender who has died, and cancels the commandant's visit there.</summary>
public sealed class PlatformDeadUnitSystem(BattleWorld world) : ISystem
{
    private readonly Filter dead = world.Filter<WallUnit>().With<Dead>().With<AssignedToPlatform>();
    private readonly Filter platforms = world.Filter<BattlePlatform>();

    public void Run()
    {
        foreach (var unit in dead)
        {
            var platform = world.PlatformOf(unit, platforms);
            world.Del<HasAssignedUnit>(platform);
            if (world.Has<Queued>(platform))
                world.Add<Cancelled>(platform);
        }
    }
}
