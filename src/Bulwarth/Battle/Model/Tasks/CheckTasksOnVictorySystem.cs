using Tarrowind.Bulwarth.Battle.Model.Components.Tasks;

namespace Tarrowind.Bulwarth.Battle.Model.Systems.Tasks;

/// <summary>When the last enemy falls it is too late to collect anything: what is missing then loses the wave.</summary>
public sealed class CheckTasksOnVictorySystem(BattleWorld world) : ISystem
{
    private readonly Filter tasks = world.Filter<Components.Tasks.Task>(), walls = world.Filter<Wall>();
    private readonly Filter fighting = world.Filter<Enemy>().Without<Defeated>(), decided = world.Filter<BattleFinish>();

    public void Run()
    {
        if (!fighting.IsEmpty || !decided.IsEmpty)
            return;

        foreach (var task in tasks)
            if (world.TryGet<TakeCoinsTask>(task, out var coins) && coins.currentCount < coins.needCount
                || world.TryGet<TakeTrophyTask>(task, out var trophies) && trophies.currentCount < trophies.needCount
                || world.TryGet<NoDelayTask>(task, out var served) && served.currentCount < served.needCount)
                world.AddToAll<Defeated>(walls);
    }
}
