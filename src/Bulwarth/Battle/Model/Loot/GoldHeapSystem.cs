/*
 * Pays a heap's amount into the battle reward in the tick of its tap; heaps whose time runs out
 * die without paying.
 */
namespace Tarrowind.Bulwarth.Battle.Model.Systems.GoldHeap;

public sealed class GoldHeapSystem(BattleWorld world, BattleState state, GameConfiguration config) : ISystem
{
    private readonly Filter heaps = world.Filter<Gold>().Without<Dead>();

    public void Run()
    {
        foreach (var heap in heaps)
            if (world.IsPickedUp(heap, config.data.killGold.time))
                state.battleReward.moneyFromField += world.Get<Gold>(heap).amount;
    }
}
