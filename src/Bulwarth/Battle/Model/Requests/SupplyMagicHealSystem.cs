/*
 * Supplies magic healing; the request carries no details, so the item is fixed.
 */
namespace Tarrowind.Bulwarth.Battle.Model.Systems;

public sealed class SupplyMagicHealSystem(BattleWorld world) : SupplySystem<RequiresMagicHeal>(world)
{
    protected override InventoryItemType WantedItem(RequiresMagicHeal request) => InventoryItemType.MagicHeal;
}
