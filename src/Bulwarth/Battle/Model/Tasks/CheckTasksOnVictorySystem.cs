namespace Tarrowind.Bulwarth.Battle.Model.Systems.Tasks;

/// <summary>When the last enemy falls it is too late to collect anything: what is missing then loses the wave.</summary>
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
