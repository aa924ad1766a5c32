namespace Tarrowind.Bulwarth.Battle.Model.Systems.Buildings;

/// <summary>Takes a place out of the queue when its number is tapped. A defender's number is that of his platform.</summary>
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
