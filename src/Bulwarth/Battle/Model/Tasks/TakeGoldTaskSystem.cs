/*
 * Adds the gold marked with TookForTask to the task's count.
 */
using Tarrowind.Bulwarth.Battle.Model.Components.Tasks;

namespace Tarrowind.Bulwarth.Battle.Model.Systems.Tasks;

public sealed class TakeGoldTaskSystem(BattleWorld world) : ISystem
{
    private readonly Filter tasks = world.Filter<TakeCoinsTask>(), taken = world.Filter<Gold>().With<TookForTask>();

    public void Run()
    {
        foreach (var task in tasks)
        {
            world.Get<TakeCoinsTask>(task).currentCount += taken.Count;
            // Removing the mark after counting keeps the same gold from counting again.
            world.DelFromAll<TookForTask>(taken);
        }
    }
}
