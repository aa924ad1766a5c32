/*
 * Translates the task components of the battle world into plain task types and numbers. AskedFor
 * lists the types with their amounts, and Progress reads the current count for one of those types.
 * Both must agree on the component behind a type, so a new kind of task needs a branch in
 * AskedFor, and one in Progress if it's counted.
 */
using Tarrowind.Bulwarth.Battle.Model.Components.Tasks;

namespace Tarrowind.Bulwarth.Battle.View.Hud;

/// <summary>Reads what a wave asks for, and how far the player has come with it.</summary>
public static class WaveTasks
{
    /// <summary>In the order in which they are shown. A rule that must only be kept has no amount.</summary>
    public static List<(TaskType Type, long Amount)> AskedFor(BattleWorld world)
    {
        Filter tasks = world.Filter<Model.Components.Tasks.Task>();
        List<(TaskType, long)> asked = [];
        foreach (var task in tasks)
        {
            // The checks are independent, not exclusive, so an entity with several task components
            // yields an entry for each. Their sequence here decides the order within one entity.
            if (world.TryGet<TakeCoinsTask>(task, out var coins))
                asked.Add((TaskType.TakeCoins, coins.needCount));
            if (world.TryGet<TakeTrophyTask>(task, out var trophies))
                asked.Add((TaskType.TakeTrophy, trophies.needCount));
            // The 0 marks a rule without a count, for which TaskView hides the number and Progress
            // falls through to 0.
            if (world.Has<DontThrowTask>(task))
                asked.Add((TaskType.DontThrow, 0));
            if (world.Has<OneHandTask>(task))
                asked.Add((TaskType.OneHand, 0));
            if (world.TryGet<NoDelayTask>(task, out var served))
                asked.Add((TaskType.NoDelay, served.needCount));
            // Here the amount is a limit that gets used up, not a goal to reach.
            if (world.TryGet<MaxRedTask>(task, out var red))
                asked.Add((TaskType.MaxRed, red.maxCount));
            if (world.TryGet<MaxYellowTask>(task, out var yellow))
                asked.Add((TaskType.MaxYellow, yellow.maxCount));
            if (world.Has<AvoidRedTask>(task))
                asked.Add((TaskType.AvoidRed, 0));
            if (world.Has<AvoidYellowTask>(task))
                asked.Add((TaskType.AvoidYellow, 0));
            // This amount is a time, not a number of things, and TaskView writes what is left of
            // it as seconds.
            if (world.TryGet<TowerTask>(task, out var repairs))
                asked.Add((TaskType.Tower, repairs.totalTimeForRepair));
        }

        return asked;
    }

    /// <summary>How much of the amount is done, or used up.</summary>
    public static long Progress(BattleWorld world, Entity task, TaskType type) => type switch
    {
        TaskType.TakeCoins => world.Get<TakeCoinsTask>(task).currentCount,
        TaskType.TakeTrophy => world.Get<TakeTrophyTask>(task).currentCount,
        TaskType.NoDelay => world.Get<NoDelayTask>(task).currentCount,
        TaskType.MaxRed => world.Get<MaxRedTask>(task).currentCount,
        TaskType.MaxYellow => world.Get<MaxYellowTask>(task).currentCount,
        TaskType.Tower => world.Get<TowerTask>(task).currentTimeForRepair,
        _ => 0,
    };
}
