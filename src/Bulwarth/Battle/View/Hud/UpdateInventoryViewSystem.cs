using Tarrowind.Bulwarth.Battle.Model.Components.Tasks;

namespace Tarrowind.Bulwarth.Battle.View.Hud;

/// <summary>
/// Shows what the commandant has in his hands, and that it can be dropped when he has none free, unless that loses the wave.
/// </summary>
public sealed class UpdateInventoryViewSystem(BattleWorld world, IReadOnlyList<InventoryButtonView> hands) : ISystem
{
    private readonly Filter inventories = world.Filter<Inventory>(), dontThrow = world.Filter<DontThrowTask>();

    public void Run()
    {
        foreach (var commandant in inventories)
        {
            var slots = world.Get<Inventory>(commandant).slots;
            for (var i = 0; i < slots.Count; i++)
                hands[i].Item = world.HeldIn(slots[i]);
            var isStuck = dontThrow.IsEmpty
                && world.TryGet<CommandantView>(commandant, out var view) && view.controller.FullHands;
            for (var i = 0; i < slots.Count; i++)
                hands[i].IsInTheWay = isStuck;
        }
    }
}
