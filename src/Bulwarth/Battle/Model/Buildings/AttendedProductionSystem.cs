namespace Tarrowind.Bulwarth.Battle.Model.Systems.Buildings;

/// <summary>Makes items in a building where the commandant waits for them.</summary>
public abstract class AttendedProductionSystem<TBuilding, TItem>(BattleWorld world, Yard yard) : ISystem
    where TBuilding : struct where TItem : struct
{
    private readonly Filter buildings = world.Filter<Building>().With<TBuilding>(), commandants = world.Filter<Commandant>();

    protected BattleWorld World => world;

    public void Run()
    {
        var commandant = commandants.First;
        foreach (var building in buildings)
        {
            CheckActivation(building, commandant);
            CheckProductionStart(building, commandant);
            CheckProductionFinish(building, commandant);
        }
    }

    /// <summary>Takes the ingredient out of the commandant's hands. False if he hasn't brought it.</summary>
    protected virtual bool UseUp(Inventory inventory) => true;

    private void CheckActivation(Entity building, Entity commandant)
    {
        if (world.Has<Clicked>(building))
            world.AddToSequencing(building, commandant);
        world.Del<Clicked>(building);
        world.Visit(commandant, building);
    }

    private void CheckProductionStart(Entity building, Entity commandant)
    {
        if (world.Has<WaitsFinish>(commandant) || !world.WaitsAt(commandant, building))
            return;
        var inventory = world.Get<Inventory>(commandant);
        // The magic wand has already made the item, and a hand is free for it.
        if (world.Has<PerformsAction>(building) && world.HasEmptySlots(inventory))
            return;
        if (!UseUp(inventory))
        {
            world.EndErrand(commandant);
            return;
        }

        world.StartAction(building, yard.ProductionTime(building));
        world.Add<DontReset>(building);
        world.Add<WaitsFinish>(commandant);
    }

    /// <summary>Gives the commandant the finished product. It's lost if his hands are full.</summary>
    private void CheckProductionFinish(Entity building, Entity commandant)
    {
        if (!world.HasFinishedAction(building) || !world.WaitsAt(commandant, building))
            return;
        world.EndAction(building);
        world.Del<DontReset>(building);
        world.EndErrand(commandant);
        var inventory = world.Get<Inventory>(commandant);
        if (world.HasEmptySlots(inventory))
            world.AddItem<TItem>(inventory);
    }
}
