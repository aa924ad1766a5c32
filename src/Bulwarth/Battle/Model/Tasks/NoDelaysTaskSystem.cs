/*
 * Adds quick deliveries, marked by SupplySystem, to the task's count.
 */
using Tarrowind.Bulwarth.Battle.Model.Components.Tasks;

namespace Tarrowind.Bulwarth.Battle.Model.Systems.Tasks;

public sealed class NoDelaysTaskSystem(BattleWorld world) : ISystem
{
    private readonly Filter tasks = world.Filter<NoDelayTask>(), served = world.Filter<GotWithoutDelay>();

    public void Run()
    {
        foreach (var task in tasks)
        {
            world.Get<NoDelayTask>(task).currentCount += served.Count;
            // Removed once counted, or the same delivery would count again in the next tick.
            world.DelFromAll<GotWithoutDelay>(served);
        }
    }
}
