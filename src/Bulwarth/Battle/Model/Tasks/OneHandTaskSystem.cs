/*
 * Marks the walls as defeated as soon as every inventory slot holds an item. The slots must exist
 * before this runs, since having none also counts as no free hand.
 */
using Tarrowind.Bulwarth.Battle.Model.Components.Tasks;

namespace Tarrowind.Bulwarth.Battle.Model.Systems.Tasks;

/// <summary>Loses the wave when no hand is free.</summary>
public sealed class OneHandTaskSystem(BattleWorld world, BattleState state) : ISystem
{
    private readonly Filter tasks = world.Filter<OneHandTask>(), freeHands = world.Filter<InventorySlot>().Without<Item>();
    private readonly Filter walls = world.Filter<Wall>(), decided = world.Filter<BattleFinish>();

    public void Run()
    {
        if (tasks.IsEmpty || !freeHands.IsEmpty || !decided.IsEmpty)
            return;
        // Progress never reports this rule as failed, so it's listed here.
        state.failedTasks.TryAdd(TaskType.OneHand, 0);
        world.AddToAll<Defeated>(walls);
    }
}
