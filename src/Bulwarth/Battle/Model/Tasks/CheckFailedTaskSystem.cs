using Tarrowind.Bulwarth.Battle.Model.Components.Tasks;

namespace Tarrowind.Bulwarth.Battle.Model.Systems.Tasks;

/// <summary>
/// Lists the unfinished tasks of a lost wave, once. Rules that the player broke were listed when that happened.
/// </summary>
public sealed class CheckFailedTaskSystem(BattleWorld world, BattleState state) : ISystem
{
    private readonly Filter lostWalls = world.Filter<Wall>().With<Defeated>();
    private readonly Filter tasks = world.Filter<Components.Tasks.Task>().Without<TaskFailed>();

    public void Run()
    {
        if (lostWalls.IsEmpty)
            return;

        foreach (var task in tasks)
        {
            world.Add<TaskFailed>(task);
            if (world.TryGet<TakeCoinsTask>(task, out var coins) && coins.currentCount < coins.needCount)
                state.failedTasks[TaskType.TakeCoins] = coins.needCount;
            if (world.TryGet<TakeTrophyTask>(task, out var trophies) && trophies.currentCount < trophies.needCount)
                state.failedTasks[TaskType.TakeTrophy] = trophies.needCount;
            if (world.TryGet<NoDelayTask>(task, out var served) && served.currentCount < served.needCount)
                state.failedTasks[TaskType.NoDelay] = served.needCount;
            if (world.TryGet<TowerTask>(task, out var repairs) && repairs.currentTimeForRepair >= repairs.totalTimeForRepair)
                state.failedTasks[TaskType.Tower] = (int)repairs.totalTimeForRepair;
            if (world.TryGet<MaxRedTask>(task, out var red) && red.currentCount > red.maxCount)
                state.failedTasks[TaskType.MaxRed] = red.maxCount;
            if (world.TryGet<MaxYellowTask>(task, out var yellow) && yellow.currentCount > yellow.maxCount)
                state.failedTasks[TaskType.MaxYellow] = yellow.maxCount;
        }
    }
}
