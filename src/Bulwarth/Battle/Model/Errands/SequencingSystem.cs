namespace Tarrowind.Bulwarth.Battle.Model.Systems.Sequencing;

/// <summary>
/// Gives the first place in the queue its turn, except while places are being cancelled or once the battle is decided.
/// </summary>
public sealed class SequencingSystem(BattleWorld world) : ISystem
{
    private readonly Filter queue = world.Filter<Queued>(), cancelled = world.Filter<Cancelled>();
    private readonly Filter decided = world.Filter<BattleFinish>();

    public void Run()
    {
        var isOpen = cancelled.IsEmpty && decided.IsEmpty;
        foreach (var place in queue)
            if (isOpen && world.Get<Queued>(place).order == 1)
                world.Add<HasTurn>(place);
            else
                world.Del<HasTurn>(place);

        foreach (var place in cancelled)
        {
            world.Del<Cancelled>(place);
            if (world.Has<Queued>(place))
                world.Add<ReadyToRemove>(place);
        }
    }
}
