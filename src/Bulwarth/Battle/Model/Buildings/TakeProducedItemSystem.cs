namespace Tarrowind.Bulwarth.Battle.Model.Systems.Buildings;

/// <summary>Sends the commandant for an item, and puts it into his hand once he's there and it's ready.</summary>
public sealed class TakeProducedItemSystem(BattleWorld world, TutorialManager tutorial) : ISystem
{
    private readonly Filter buildings = world.Filter<Building>().With<ItemProducer>(), commandants = world.Filter<Commandant>();

    public void Run()
    {
        var commandant = commandants.First;
        foreach (var building in buildings)
        {
            CheckActivation(building, commandant);
            CheckProductionFinish(building, commandant);
        }
    }

    private void CheckActivation(Entity building, Entity commandant)
    {
        var isTapped = world.Has<Clicked>(building);
        world.Del<Clicked>(building);
        if (!tutorial.IsCommandantMovePermitted() || world.Has<Blocked>(building))
            return;
        if (isTapped)
            world.AddToSequencing(building, commandant);
        if (world.Visit(commandant, building))
            world.Add<Selected>(building);
    }

    /// <summary>Gives the commandant the finished item, or leaves it in the building if his hands are full.</summary>
    private void CheckProductionFinish(Entity building, Entity commandant)
    {
        if (!world.Has<Selected>(building) || !world.TryGet<ProducedItem>(building, out var product)
            || !world.WaitsAt(commandant, building))
            return;

        world.EndErrand(commandant);
        world.Del<Selected>(building);
        var inventory = world.Get<Inventory>(commandant);
        if (!world.HasEmptySlots(inventory))
            return;

        Give(inventory, product.item);
        world.Del<ProducedItem>(building);
        world.Del<DontReset>(building);
        // The hospital makes the next item only if it is queued again; other buildings always do.
        if (!world.Has<Hospital>(building) || world.Has<Queued>(building))
            world.Add<WaitsForPerformer>(building);
    }

    private void Give(Inventory inventory, InventoryItemType item)
    {
        switch (item)
        {
            case InventoryItemType.Arrows:
                world.AddItem<ArrowsItem>(inventory);
                break;
            case InventoryItemType.Bottles:
                world.AddItem<BottleItem>(inventory);
                break;
            case InventoryItemType.Projectile:
                world.AddItem<ProjectileItem>(inventory);
                break;
            case InventoryItemType.FirstAid:
                world.AddItem<FirstAidItem>(inventory);
                break;
        }
    }
}
