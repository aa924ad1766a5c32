namespace Tarrowind.Bulwarth.Battle.Model.Systems.Utilities;

/// <summary>The queue of places that the commandant is to visit.</summary>
public static class SequencingActions
{
    /// <summary>
    /// Puts a place at the end of the queue, unless it's already queued. Cancels an earlier order to go home.
    /// </summary>
    public static void AddToSequencing(this BattleWorld world, Entity place, Entity commandant)
    {
        world.Del<GoHome>(commandant);
        if (world.Has<Queued>(place))
            return;
        var followsDelivery = world.EndsWithDelivery();
        world.Set(place, new Queued { order = ++world.Get<Sequence>(commandant).order, followsDelivery = followsDelivery });
    }

    /// <summary>Takes a place out of the queue. Those behind it move up at once, so that no two share a position.</summary>
    public static void RemoveFromSequencing(this BattleWorld world, Entity place, ref Sequence sequence)
    {
        if (!world.TryGet<Queued>(place, out var left))
            return;
        world.Del<Queued>(place);
        world.Del<HasTurn>(place);
        sequence.order--;

        Filter queue = world.Filter<Queued>();
        foreach (var other in queue)
            // While the magic wand walks the queue to empty it, the filter still lists places that have left.
            if (world.TryGet<Queued>(other, out var queued) && queued.order > left.order)
                world.Get<Queued>(other).order--;
    }

    /// <summary>
    /// Whether the last place queued, repairs aside, is a tower. Also true while any tower trembles: a delivery there may just
    /// have been cancelled.
    /// </summary>
    private static bool EndsWithDelivery(this BattleWorld world)
    {
        Filter queue = world.Filter<Queued>().Without<Destroying>(), trembling = world.Filter<PreparesDestroy>();
        var last = 0;
        var isTower = false;
        foreach (var place in queue)
            if (world.Get<Queued>(place).order > last)
            {
                last = world.Get<Queued>(place).order;
                isTower = world.Has<BattlePlatform>(place);
            }
        return isTower || !trembling.IsEmpty;
    }
}
