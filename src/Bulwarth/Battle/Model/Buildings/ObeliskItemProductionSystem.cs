namespace Tarrowind.Bulwarth.Battle.Model.Systems.Buildings;

/// <summary>Turns the first aid that the commandant brings into magic.</summary>
public sealed class ObeliskItemProductionSystem(BattleWorld world, Yard yard)
    : AttendedProductionSystem<Obelisk, MagicHealItem>(world, yard)
{
    protected override bool UseUp(Inventory inventory)
    {
        if (!World.HasItemByType(inventory, InventoryItemType.FirstAid))
            return false;
        World.TakeItemByType(inventory, InventoryItemType.FirstAid);
        return true;
    }
}
