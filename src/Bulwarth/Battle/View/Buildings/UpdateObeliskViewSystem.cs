/*
 * Sets the missing-item sign of each obelisk on every run. Repeating the same value is harmless,
 * since the sign ignores it and its timer for hiding runs on.
 */
namespace Tarrowind.Bulwarth.Battle.View.Buildings;

/// <summary>Warns when the commandant is at the obelisk, or due there, without first aid.</summary>
public sealed class UpdateObeliskViewSystem(BattleWorld world) : ISystem
{
    private readonly Filter obelisks = world.Filter<BuildingView>().With<Obelisk>();
    private readonly Filter commandants = world.Filter<Commandant>().With<Inventory>();

    public void Run()
    {
        foreach (var obelisk in obelisks)
            world.Get<BuildingView>(obelisk).signs.Missing =
                LacksFirstAid(obelisk) ? InventoryItemType.FirstAid : InventoryItemType.None;
    }

    private bool LacksFirstAid(Entity obelisk)
    {
        // Read before any other check, so a commandant with an inventory must exist whenever an
        // obelisk has a view.
        var commandant = commandants.First;
        var hands = world.Get<Inventory>(commandant);
        if (world.Has<PerformsAction>(obelisk) || world.HasItemByType(hands, InventoryItemType.FirstAid))
            return false;
        // A queued obelisk warns even if he carries a magic heal; when he merely stands there, a
        // magic heal in hand prevents the warning.
        return world.Has<Queued>(obelisk)
            || world.Get<Placement>(commandant).placeId == world.Get<Placement>(obelisk).placeId
            && !world.HasItemByType(hands, InventoryItemType.MagicHeal);
    }
}
