namespace Tarrowind.Bulwarth.Battle.Model.Systems.Sequencing;

/// <summary>
/// Takes cancelled places out of the queue. Whichever it was, the commandant halts and then goes to the one that is first.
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
            // He may go on waiting or repairing: that place left the queue when he arrived.
            if (world.Stands(commandant) && (world.Has<ProducesItem>(commandant) || world.Has<Invisible>(commandant)))
                continue;
            world.EndErrand(commandant);
            world.Add<Stopped>(commandant);
        }
    }
}
