/*
 * Adds Dead to each unit in place on a platform with Fire, checked every tick, so a unit that
 * arrives during the fire dies too.
 */
namespace Tarrowind.Bulwarth.Battle.Model.Systems.Units;

/// <summary>Kills the defender of a burning platform.</summary>
public sealed class WallUnitTowerDestroyingSystem(BattleWorld world) : ISystem
{
    /// <summary>
    /// A unit still on its way is spared until it loses MovesToPosition.
    /// </summary>
    private readonly Filter units = world.Filter<WallUnit>().With<AssignedToPlatform>().Without<MovesToPosition>();
    private readonly Filter burning = world.Filter<BattlePlatform>().With<Fire>();

    public void Run()
    {
        foreach (var unit in units)
            if (world.PlatformOf(unit, burning) != Entity.None)
                world.Add<Dead>(unit);
    }
}
