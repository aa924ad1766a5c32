namespace Tarrowind.Bulwarth.Battle.Model.Systems.Tasks;

/// <summary>Loses the wave if a task is unfinished when the last enemy falls: it's then too late to collect anything.</summary>
public sealed class CheckTasksOnVictorySystem(BattleWorld world, IReadOnlyList<WaveTask> asked) : ISystem
{
    private readonly Filter tasks = world.Filter<Components.Tasks.Task>(), walls = world.Filter<Wall>();
    private readonly Filter fighting = world.Filter<Enemy>().Without<Defeated>(), decided = world.Filter<BattleFinish>();

    public void Run()
    {
        if (!fighting.IsEmpty || !decided.IsEmpty)
            return;

        foreach (var entity in tasks)
            if (asked.Any(task => task.Progress(world, entity).IsFailed))
                world.AddToAll<Defeated>(walls);
    }
}
