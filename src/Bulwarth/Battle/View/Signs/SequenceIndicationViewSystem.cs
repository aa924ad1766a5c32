namespace Tarrowind.Bulwarth.Battle.View.Signs;

/// <summary>Numbers the buildings and towers in the commandant's queue, until the battle is decided.</summary>
public sealed class SequenceIndicationViewSystem(BattleWorld world) : ISystem
{
    private readonly Filter places = world.Filter<SequenceIndicatorView>(), decided = world.Filter<BattleFinish>();

    public void Run()
    {
        foreach (var place in places)
            world.Get<SequenceIndicatorView>(place).view.Order =
                decided.IsEmpty && world.TryGet<Queued>(place, out var queued) ? Math.Max(queued.order, 1) : 0;
    }
}
