namespace Tarrowind.Bulwarth.Battle.Model.Systems.Units;

/// <summary>Frees the platform of a defender who died, and calls the commandant off who was on his way to him.</summary>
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
