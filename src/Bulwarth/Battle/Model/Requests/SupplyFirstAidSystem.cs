/*
 * Supplies first aid; the request carries no details, so the item is fixed.
 */
namespace Tarrowind.Bulwarth.Battle.Model.Systems;

public sealed class SupplyFirstAidSystem(BattleWorld world) : SupplySystem<RequiresFirstAid>(world)
{
    protected override InventoryItemType WantedItem(RequiresFirstAid request) => InventoryItemType.FirstAid;
}
