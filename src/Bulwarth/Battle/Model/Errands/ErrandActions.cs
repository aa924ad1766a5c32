using Tarrowind.Bulwarth.Battle.Model.Components;
using Tarrowind.Bulwarth.Battle.Model.Components.Production;
using Tarrowind.Bulwarth.Battle.Model.Components.Sequencing;
using Tarrowind.Bulwarth.Battle.Model.Components.Supply;
using Tarrowind.Engine.Entities;

namespace Tarrowind.Bulwarth.Battle.Model.Systems.Utilities;

/// <summary>The commandant's way to a building, from the player's tap to the end of his work there.</summary>
public static class ErrandActions
{
    /// <summary>
    /// Answers a tap on a building. The player's own tap queues it; the one that it gets when its turn has come sends the
    /// commandant, if he is free. True when he sets out.
    /// </summary>
    public static bool Visit(this BattleWorld world, Entity commandant, Entity building)
    {
        if (!world.Has<Queued>(building))
        {
            world.AddToSequencing(building, ref world.Get<Sequence>(commandant));
            return false;
        }

        if (world.Has<WaitsFinish>(commandant) || world.Has<ExecutesCommand>(commandant))
            return false;

        var destination = world.Get<Placement>(building).placeId;
        ref var placement = ref world.Get<Placement>(commandant);
        world.Set(commandant, new Route
        {
            sourceId = placement.placeId,
            destinationId = destination,
            finishPoint = world.Get<EntrancePosition>(building).position,
        });
        placement.placeId = destination;
        world.Add<ExecutesCommand>(commandant);
        world.Add<ProducesItem>(commandant);
        world.Add<JumpAnim>(building);
        return true;
    }

    /// <summary>He has arrived, and waits for what the building makes.</summary>
    public static bool WaitsAt(this BattleWorld world, Entity commandant, Entity building) =>
        world.Has<ProducesItem>(commandant) && world.Stands(commandant)
        && world.Get<Placement>(commandant).placeId == world.Get<Placement>(building).placeId;

    /// <summary>Neither walks nor is about to.</summary>
    public static bool Stands(this BattleWorld world, Entity commandant) =>
        !world.Has<Route>(commandant) && !world.Has<MovesToPosition>(commandant);

    /// <summary>He is free for the next place of his queue.</summary>
    public static void EndErrand(this BattleWorld world, Entity commandant)
    {
        world.Del<ExecutesCommand>(commandant);
        world.Del<ProducesItem>(commandant);
        world.Del<WaitsFinish>(commandant);
        // Or he would serve that platform from wherever he goes next.
        world.Del<SuppliesItem>(commandant);
    }
}
