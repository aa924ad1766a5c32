using Tarrowind.Bulwarth.Battle.Model.Components.Tasks;

namespace Tarrowind.Bulwarth.Battle.Model.Systems.Utilities;

/// <summary>The commandant's errands, from the player's tap to the end of his work.</summary>
public static class ErrandActions
{
    /// <summary>Sends the commandant to the building if it's first in his queue and he is free. True if he sets out.</summary>
    public static bool Visit(this BattleWorld world, Entity commandant, Entity building)
    {
        if (!world.Has<HasTurn>(building) || world.Has<WaitsFinish>(commandant) || world.Has<ExecutesCommand>(commandant))
            return false;
        if (world.IsInVain(commandant, building))
        {
            world.RemoveFromSequencing(building, ref world.Get<Sequence>(commandant));
            return false;
        }

        world.Send(commandant, world.Get<Placement>(building).placeId, world.Get<EntrancePosition>(building).position);
        world.Add<ProducesItem>(commandant);
        world.Add<JumpAnim>(building);
        return true;
    }

    /// <summary>Sends the commandant where the player ordered. If he's on his way home, he turns round at once.</summary>
    public static void Send(this BattleWorld world, Entity commandant, long placeId, Vector3 point)
    {
        world.Del<MovesToPosition>(commandant);
        world.Set(commandant, new Route { destinationId = placeId, finishPoint = point });
        world.Set(commandant, new Placement { placeId = placeId });
        world.Add<ExecutesCommand>(commandant);
    }

    /// <summary>Whether the commandant is at the building to fetch an item. False while a hand is letting go.</summary>
    public static bool WaitsAt(this BattleWorld world, Entity commandant, Entity building) =>
        world.Has<ProducesItem>(commandant) && world.StandsAt(commandant, building)
        && !world.IsLettingGo(world.Get<Inventory>(commandant));

    /// <summary>Whether the commandant stands still and isn't about to walk.</summary>
    public static bool Stands(this BattleWorld world, Entity commandant) =>
        !world.Has<Route>(commandant) && !world.Has<MovesToPosition>(commandant);

    /// <summary>Frees the commandant for the next place in his queue.</summary>
    public static void EndErrand(this BattleWorld world, Entity commandant)
    {
        world.Del<ExecutesCommand>(commandant);
        world.Del<ProducesItem>(commandant);
        world.Del<WaitsFinish>(commandant);
        // Otherwise, he would still serve this platform from wherever he goes next.
        world.Del<SuppliesItem>(commandant);
    }

    private static bool StandsAt(this BattleWorld world, Entity commandant, Entity building) =>
        world.Stands(commandant) && world.Get<Placement>(commandant).placeId == world.Get<Placement>(building).placeId;

    /// <summary>
    /// Whether to skip the visit because the commandant can't hold more. Only if he's already there and nothing is ready, or if
    /// he may use just one hand and the visit follows a delivery. Never skips the obelisk, which only changes what he holds.
    /// </summary>
    private static bool IsInVain(this BattleWorld world, Entity commandant, Entity building) =>
        !world.Has<Obelisk>(building) && !world.MayHoldMore(world.Get<Inventory>(commandant))
        && (world.StandsAt(commandant, building) && !world.Has<ProducedItem>(building)
            || world.IsForOneHand() && world.Get<Queued>(building).followsDelivery);

    private static bool MayHoldMore(this BattleWorld world, Inventory inventory)
    {
        var hands = world.IsForOneHand() ? 1 : inventory.slots.Count;
        for (var i = 0; i < hands; i++)
            if (world.HeldIn(inventory.slots[i]) == InventoryItemType.None)
                return true;
        return false;
    }

    private static bool IsForOneHand(this BattleWorld world)
    {
        Filter tasks = world.Filter<OneHandTask>();
        return !tasks.IsEmpty;
    }
}
