/*
 * Turns the wave's rules about yellow and red defenders into a defeat. Each tick, unless a
 * BattleFinish exists, Run checks the defenders assigned to a platform against two kinds of task.
 * An avoid task fails as soon as one defender matches, while a max task counts marked defenders
 * until its limit is exceeded. Both paths lose the wave by adding Defeated to the walls.
 */
using Tarrowind.Bulwarth.Battle.Model.Components.Tasks;

namespace Tarrowind.Bulwarth.Battle.Model.Systems;

/// <summary>Loses the wave when waiting defenders have turned yellow or red more often than allowed.</summary>
public sealed class YellowRedTaskSystem(BattleWorld world, BattleState state) : ISystem
{
    private readonly Filter yellow = world.Filter<WallUnit>().With<AssignedToPlatform>().With<YellowTimer>();
    private readonly Filter red = world.Filter<WallUnit>().With<AssignedToPlatform>().With<RedTimer>();
    private readonly Filter noYellow = world.Filter<AvoidYellowTask>(), noRed = world.Filter<AvoidRedTask>();
    private readonly Filter fewYellow = world.Filter<MaxYellowTask>(), fewRed = world.Filter<MaxRedTask>();
    private readonly Filter walls = world.Filter<Wall>(), decided = world.Filter<BattleFinish>();

    public void Run()
    {
        if (!decided.IsEmpty)
            return;

        Avoid(yellow, noYellow, TaskType.AvoidYellow);
        Avoid(red, noRed, TaskType.AvoidRed);
        foreach (var entity in fewYellow)
        {
            ref var task = ref world.Get<MaxYellowTask>(entity);
            Count(yellow, ref task.currentCount, task.maxCount);
        }

        foreach (var entity in fewRed)
        {
            ref var task = ref world.Get<MaxRedTask>(entity);
            Count(red, ref task.currentCount, task.maxCount);
        }
    }

    private void Avoid(Filter waiting, Filter tasks, TaskType task)
    {
        if (waiting.IsEmpty || tasks.IsEmpty)
            return;
        // A defender can stay yellow or red for many ticks, so this is reached repeatedly; TryAdd
        // leaves an existing entry as it is.
        state.failedTasks.TryAdd(task, 0);
        world.AddToAll<Defeated>(walls);
    }

    private void Count(Filter waiting, ref int count, int most)
    {
        foreach (var defender in waiting)
        {
            if (!world.Has<TookForTask>(defender))
                continue;
            // Using up the mark makes a defender count once per mark, not once per tick.
            world.Del<TookForTask>(defender);
            // Reaching the limit is still allowed: with a limit of 2, the third marked defender
            // brings the defeat.
            if (++count > most)
                world.AddToAll<Defeated>(walls);
        }
    }
}
