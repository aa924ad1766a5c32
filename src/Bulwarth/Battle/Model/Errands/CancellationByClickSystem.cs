namespace Tarrowind.Bulwarth.Battle.Model.Systems.Buildings;

/// <summary>Takes what the player taps on its number out of the queue. A defender stands for his platform.</summary>
public sealed class CancellationByClickSystem(BattleWorld world) : ISystem
{
    private readonly Filter tapped = world.Filter<ForceClicked>(), platforms = world.Filter<BattlePlatform>();

    public void Run()
    {
        foreach (var entity in tapped)
        {
            world.Del<ForceClicked>(entity);
            var place = world.Has<AssignedToPlatform>(entity) ? world.PlatformOf(entity, platforms) : entity;
            if (world.Has<Queued>(place))
                world.Add<Cancelled>(place);
        }
    }
}
