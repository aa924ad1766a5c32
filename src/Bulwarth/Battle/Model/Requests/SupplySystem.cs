/*
 * Serves a commandant who has stopped on a platform: Run finds a living defender assigned there
 * with an open TRequest, and the subclass names the fitting item in WantedItem. A delivery takes
 * that item, deletes the request and ends the waiting action, after which the defender can start
 * on new supplies. Subclasses can do more on a visit by overriding the protected Supply.
 */
using Tarrowind.Bulwarth.Battle.Model.Components.Tasks;

namespace Tarrowind.Bulwarth.Battle.Model.Systems;

/// <summary>
/// Gives the defender beside the commandant what they asked for, if the commandant carries it. Either way his errand
/// ends, except on a broken tower, which he still has to repair.
/// </summary>
public abstract class SupplySystem<TRequest>(BattleWorld world) : ISystem where TRequest : struct
{
    private readonly Filter commandants = world.Filter<Commandant>().With<Inventory>().With<StandOnPlatform>()
        .Without<Route>().Without<MovesToPosition>();

    private readonly Filter ruins = world.Filter<BattlePlatform>().With<Destroying>();
    private readonly Filter waitingUnits = world.Filter<WallUnit>().With<AssignedToPlatform>().With<TRequest>().Without<Dead>();

    protected BattleWorld World => world;

    public void Run()
    {
        foreach (var commandant in commandants)
        {
            var platform = world.Get<StandOnPlatform>(commandant).platformId;
            Supply(commandant, platform);
            if (world.FindPlatform(ruins, platform) == Entity.None)
                world.EndErrand(commandant);
        }
    }

    protected abstract InventoryItemType WantedItem(TRequest request);

    protected virtual void Supply(Entity commandant, long platform)
    {
        var unit = world.FindUnit(waitingUnits, platform);
        if (unit != Entity.None)
            Supply(unit, world.Get<Inventory>(commandant));
    }

    private void Supply(Entity unit, Inventory inventory)
    {
        var item = WantedItem(world.Get<TRequest>(unit));
        // Without the item, the request stays open and its waiting time runs on.
        if (!world.HasItemByType(inventory, item))
            return;
        world.TakeItemByType(inventory, item);
        // Patience is read before the request and its action end. Only a delivery that comes while
        // it's green earns the mark that NoDelaysTaskSystem counts.
        if (world.PatienceOf(unit).Color == PatienceColor.Green)
            world.Add<GotWithoutDelay>(unit);
        world.Del<TRequest>(unit);
        world.EndAction(unit);
    }
}
