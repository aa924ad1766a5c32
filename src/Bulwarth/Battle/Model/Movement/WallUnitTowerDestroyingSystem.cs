/*
 * Kills defenders whose platformId is that of a burning platform. Those still walking there are
 * spared, because WallUnitInterruptMoveSystem turns them back. PlatformDeadUnitSystem frees the
 * platform of the dead.
 */
using Tarrowind.Bulwarth.Battle.Model.Components;
using Tarrowind.Bulwarth.Battle.Model.Components.Units;
using Tarrowind.Engine.Entities;

namespace Tarrowind.Bulwarth.Battle.Model.Systems.Units;

/// <summary>Nobody survives on a burning platform.</summary>
public sealed class WallUnitTowerDestroyingSystem(BattleWorld world) : ISystem
{
    private readonly Filter units = world.Filter<WallUnit>().With<AssignedToPlatform>().Without<MovesToPosition>();
    private readonly Filter towers = world.Filter<BattlePlatform>().With<Fire>();

    public void Run()
    {
        foreach (var tower in towers)
            foreach (var unit in units)
                if (world.Get<AssignedToPlatform>(unit).platformId == world.Get<BattlePlatform>(tower).platformId)
                    world.Add<Dead>(unit);
    }
}
