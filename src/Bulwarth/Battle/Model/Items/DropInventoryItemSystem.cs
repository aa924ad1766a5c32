namespace Tarrowind.Bulwarth.Battle.Model.Systems.Inventories;

/// <summary>A tap on a hand throws away what it holds.</summary>
public sealed class DropInventoryItemSystem(BattleWorld world) : ISystem
{
    private readonly Filter tappedSlots = world.Filter<InventorySlot>().With<Clicked>();

    public void Run()
    {
        foreach (var slot in tappedSlots)
        {
            world.Del<Clicked>(slot);
            world.DropSlotItem(slot);
        }
    }
}
