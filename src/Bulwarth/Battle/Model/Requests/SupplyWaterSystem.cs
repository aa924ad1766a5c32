/*
 * Extends the delivery of water with fire fighting: a commandant who arrived with water also puts
 * out a fire on his platform, whether or not a defender there asked for any.
 */
namespace Tarrowind.Bulwarth.Battle.Model.Systems;

/// <summary>Brings water to defenders, and puts out fires on platforms. One item is enough for both.</summary>
public sealed class SupplyWaterSystem(BattleWorld world) : SupplySystem<RequiresWater>(world)
{
    private readonly Filter firingPlatforms = world.Filter<BattlePlatform>().With<Fire>();

    protected override InventoryItemType WantedItem(RequiresWater request) => InventoryItemType.Water;

    protected override void Supply(Entity commandant, long platform)
    {
        var inventory = World.Get<Inventory>(commandant);
        // Checked before the delivery, which may take his only water. Checked afterwards, the fire
        // would go on burning.
        var hasWater = World.HasItemByType(inventory, InventoryItemType.Water);
        base.Supply(commandant, platform);
        if (hasWater)
            PutOutFire(commandant, platform, inventory);
    }

    private void PutOutFire(Entity commandant, long platform, Inventory inventory)
    {
        // Without a fire here, this step takes no water and marks nobody.
        var burning = World.FindPlatform(firingPlatforms, platform);
        if (burning == Entity.None)
            return;
        World.Del<Fire>(burning);
        World.Add<PutsOnFire>(burning);
        World.Add<PutsOnFire>(commandant);
        World.TakeItemByType(inventory, InventoryItemType.Water);
    }
}
