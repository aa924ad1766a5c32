/*
 * Supplies ammunition of the type named in the defender's own request.
 */
namespace Tarrowind.Bulwarth.Battle.Model.Systems;

public sealed class SupplyAmmoSystem(BattleWorld world) : SupplySystem<RequiresAmmo>(world)
{
    protected override InventoryItemType WantedItem(RequiresAmmo request) => request.type;
}
