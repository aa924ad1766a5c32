/*
 * Adds the trophies marked with TookForTask to the task's count.
 */
using Tarrowind.Bulwarth.Battle.Model.Components.Tasks;

namespace Tarrowind.Bulwarth.Battle.Model.Systems.Tasks;

public sealed class TakeTrophyTaskSystem(BattleWorld world) : ISystem
{
    private readonly Filter tasks = world.Filter<TakeTrophyTask>(), taken = world.Filter<Trophy>().With<TookForTask>();

    public void Run()
    {
        foreach (var task in tasks)
        {
            world.Get<TakeTrophyTask>(task).currentCount += taken.Count;
            // Removing the mark after counting keeps the same trophy from counting again.
            world.DelFromAll<TookForTask>(taken);
        }
    }
}
