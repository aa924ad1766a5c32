namespace Tarrowind.Bulwarth.Battle.Model.Systems.Sequencing;

/// <summary>
/// Takes cancelled places out of the queue. If the commandant is walking, he halts, then sets out for the first place left in it.
/// </summary>
public sealed class SequencingCancellationSystem(BattleWorld world) : ISystem
{
    private readonly Filter commandants = world.Filter<Commandant>(), leaving = world.Filter<ReadyToRemove>();

    public void Run()
    {
        var commandant = commandants.First;
        foreach (var place in leaving)
        {
            world.Del<ReadyToRemove>(place);
            world.RemoveFromSequencing(place, ref world.Get<Sequence>(commandant));
            // He may go on waiting or repairing: he's at a place that left the queue when he arrived.
            if (world.Stands(commandant) && (world.Has<ProducesItem>(commandant) || world.Has<Invisible>(commandant)))
                continue;
            world.EndErrand(commandant);
            world.Add<Stopped>(commandant);
        }
    }
}
