namespace Tarrowind.Bulwarth.Battle.Model.Systems.Sequencing;

/// <summary>Takes a place out of the queue when the commandant arrives there. The next one then has its turn.</summary>
public sealed class PlacementSequencingSystem(BattleWorld world) : ISystem
{
    private readonly Filter places = world.Filter<Placement>().Without<Commandant>().Without<WallUnit>();
    private readonly Filter arrived = world.Filter<Commandant>().With<TakePlace>();

    public void Run()
    {
        foreach (var commandant in arrived)
        {
            foreach (var place in places)
            {
                if (world.Get<Placement>(place).placeId != world.Get<TakePlace>(commandant).placeId)
                    continue;

                world.Del<TakePlace>(commandant);
                world.RemoveFromSequencing(place, ref world.Get<Sequence>(commandant));
                if (world.Has<Selected>(place) && HasNothingToFetch(place))
                {
                    world.Del<Selected>(place);
                    world.EndErrand(commandant);
                }

                break;
            }
        }
    }

    /// <summary>The building neither has an item nor makes one: the commandant would wait there for ever.</summary>
    private bool HasNothingToFetch(Entity place) =>
        !world.Has<ProducedItem>(place) && !world.Has<PerformsAction>(place) && !world.Has<WaitsForPerformer>(place);
}
