namespace Tarrowind.Bulwarth.Battle.Model.Systems.Sequencing;

/// <summary>
/// Taps the first place of the queue in every run, until the commandant has been there. Taps nothing while places leave the
/// queue, nor after the battle is decided.
/// </summary>
public sealed class SequencingSystem(BattleWorld world) : ISystem
{
    private readonly Filter queue = world.Filter<Queued>(), cancelled = world.Filter<Cancelled>();
    private readonly Filter decided = world.Filter<BattleFinish>();

    public void Run()
    {
        if (cancelled.IsEmpty && decided.IsEmpty)
            TapFirst();
        foreach (var place in cancelled)
        {
            world.Del<Cancelled>(place);
            if (world.Has<Queued>(place))
                world.Add<ReadyToRemove>(place);
        }
    }

    private void TapFirst()
    {
        foreach (var place in queue)
            if (world.Get<Queued>(place).order == 1)
                world.Add<Clicked>(place);
    }
}
