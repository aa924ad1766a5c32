/*
 * Copies the held items to the buttons on every run, as the Item setter ignores unchanged values.
 */
namespace Tarrowind.Bulwarth.Battle.View.Hud;

/// <summary>Shows what the commandant has in his hands.</summary>
public sealed class UpdateInventoryViewSystem(BattleWorld world, IReadOnlyList<InventoryButtonView> hands) : ISystem
{
    private readonly Filter inventories = world.Filter<Inventory>();

    public void Run()
    {
        foreach (var commandant in inventories)
        {
            var slots = world.Get<Inventory>(commandant).slots;
            // Slots and buttons pair up by index, so hands needs a button for each slot.
            for (var i = 0; i < slots.Count; i++)
                hands[i].Item = world.HeldIn(slots[i]);
        }
    }
}
