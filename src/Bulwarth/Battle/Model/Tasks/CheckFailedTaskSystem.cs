using Tarrowind.Bulwarth.Battle.Model.Components.Tasks;

namespace Tarrowind.Bulwarth.Battle.Model.Systems.Tasks;

/// <summary>
/// Lists the failed tasks of a lost wave, once. Rules without an amount were listed when the player broke them.
/// </summary>
public sealed class CheckFailedTaskSystem(BattleWorld world, BattleState state, IReadOnlyList<WaveTask> asked) : ISystem
{
    private readonly Filter lostWalls = world.Filter<Wall>().With<Defeated>();
    private readonly Filter tasks = world.Filter<Components.Tasks.Task>().Without<TaskFailed>();

    public void Run()
    {
        if (lostWalls.IsEmpty)
            return;

        foreach (var entity in tasks)
        {
            world.Add<TaskFailed>(entity);
            foreach (var task in asked)
                if (task.Progress(world, entity).IsFailed)
                    state.failedTasks[task.Type] = task.Amount;
        }
    }
}
