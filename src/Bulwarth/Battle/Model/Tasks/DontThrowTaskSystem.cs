/*
 * Watches for ForceDropped items while the rule is in force and the battle is undecided, then
 * marks the walls as defeated.
 */
using Tarrowind.Bulwarth.Battle.Model.Components.Tasks;

namespace Tarrowind.Bulwarth.Battle.Model.Systems.Tasks;

/// <summary>Loses the wave when the player throws something away.</summary>
public sealed class DontThrowTaskSystem(BattleWorld world, BattleState state) : ISystem
{
    private readonly Filter tasks = world.Filter<DontThrowTask>(), thrownItems = world.Filter<ForceDropped>();
    private readonly Filter walls = world.Filter<Wall>(), decided = world.Filter<BattleFinish>();

    public void Run()
    {
        if (tasks.IsEmpty || thrownItems.IsEmpty || !decided.IsEmpty)
            return;
        // Listed here because the rule's Progress never reports a failure to
        // CheckFailedTaskSystem.
        state.failedTasks.TryAdd(TaskType.DontThrow, 0);
        world.AddToAll<Defeated>(walls);
    }
}
