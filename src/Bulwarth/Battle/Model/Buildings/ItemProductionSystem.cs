/*
 * Moves a building through production by swapping components: WaitsForPerformer, then
 * PerformsAction with ItemProduction, then ProducedItem. The three checks run in that order, so a
 * tap can start production within the same tick. ProducedItem takes the building out of the filter
 * until TakeProducedItemSystem hands the item over, and that system usually adds WaitsForPerformer
 * again for the next round.
 */
namespace Tarrowind.Bulwarth.Battle.Model.Systems.Buildings;

/// <summary>Makes the next item in each building where none is waiting to be fetched.</summary>
public sealed class ItemProductionSystem(BattleWorld world, Yard yard) : ISystem
{
    private readonly Filter buildings = world.Filter<Building>().With<ItemProducer>().Without<ProducedItem>();

    public void Run()
    {
        foreach (var building in buildings)
        {
            CheckActivation(building);
            CheckProductionStart(building);
            CheckProductionFinish(building);
        }
    }

    /// <summary>A tap on an idle building starts production. Other taps call the commandant.</summary>
    private void CheckActivation(Entity building)
    {
        var isIdle = !world.Has<PerformsAction>(building) && !world.Has<WaitsForPerformer>(building);
        if (!isIdle || !world.Has<Clicked>(building))
            return;
        // Using up the tap here keeps TakeProducedItemSystem, if it runs later, from also sending
        // the commandant.
        world.Del<Clicked>(building);
        world.Add<WaitsForPerformer>(building);
    }

    private void CheckProductionStart(Entity building)
    {
        if (!world.Has<WaitsForPerformer>(building) || world.Has<PerformsAction>(building))
            return;
        world.Del<WaitsForPerformer>(building);
        world.StartAction(building, yard.ProductionTime(building));
        world.Add<ItemProduction>(building);
        // Outlasts the work itself: TakeProducedItemSystem removes it together with ProducedItem.
        world.Add<DontReset>(building);
        world.Add<JumpAnim>(building);
    }

    private void CheckProductionFinish(Entity building)
    {
        if (!world.Has<ItemProduction>(building) || !world.HasFinishedAction(building))
            return;
        world.EndAction(building);
        world.Del<ItemProduction>(building);
        world.Set(building, new ProducedItem { item = world.Get<ItemProducer>(building).producedType });
    }
}
