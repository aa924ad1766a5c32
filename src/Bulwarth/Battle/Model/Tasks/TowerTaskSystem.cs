/*
 * Adds up the repair time of marked broken towers until the battle is decided, and defeats the
 * walls at the limit. Towers broken at the same time each add their own seconds.
 */
using Tarrowind.Bulwarth.Battle.Model.Components.Tasks;

namespace Tarrowind.Bulwarth.Battle.Model.Systems;

/// <summary>Loses the wave when towers have been broken for too long in total.</summary>
public sealed class TowerTaskSystem(BattleWorld world) : ISystem
{
    private readonly Filter tasks = world.Filter<TowerTask>(), brokenTowers = world.Filter<Destroying>().With<TookForTask>();
    private readonly Filter walls = world.Filter<Wall>(), decided = world.Filter<BattleFinish>();

    public void Run()
    {
        if (!decided.IsEmpty)
            return;

        foreach (var entity in tasks)
        {
            ref var task = ref world.Get<TowerTask>(entity);
            foreach (var tower in brokenTowers)
            {
                ref var counted = ref world.Get<Destroying>(tower).startDestroyTime;
                // Only the time since the last count is added. A tower broken at 10 adds 2 at 12.7
                // and 1 more at 13.1, as startDestroyTime moves along to 12 and then 13.
                task.currentTimeForRepair += (long)world.BattleTime - counted;
                counted = (long)world.BattleTime;
            }

            if (task.currentTimeForRepair >= task.totalTimeForRepair)
                world.AddToAll<Defeated>(walls);
        }
    }
}
