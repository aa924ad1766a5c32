/*
 * Creates each hand as an entity of its own and lists them in the commandant's Inventory, so the
 * commandant must exist already. A hand is free as long as its slot has no Item, which is what
 * OneHandTaskSystem checks.
 */
namespace Tarrowind.Bulwarth.Battle.Model.Systems.Inventories;

/// <summary>Gives the commandant his one or two hands.</summary>
public sealed class CreateInventorySystem(BattleWorld world, GameConfiguration config, IBattleSaveState saveState) : ISystem
{
    private readonly Filter commandants = world.Filter<Commandant>();

    public void Initialize()
    {
        var hands = saveState.Wave >= config.data.secondSlotUnlockWave ? 2 : 1;
        foreach (var commandant in commandants)
        {
            List<Entity> slots = [];
            for (var i = 0; i < hands; i++)
            {
                var slot = world.NewEntityWithId();
                world.Add<InventorySlot>(slot);
                slots.Add(slot);
            }

            world.Set(commandant, new Inventory { slots = slots });
        }
    }
}
