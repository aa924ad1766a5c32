using Tarrowind.Bulwarth.Battle.Model.Components.Tasks;

namespace Tarrowind.Bulwarth.Battle.Model.Systems.Tower;

/// <summary>The commandant disappears inside a broken tower to repair it, and comes out when it is whole.</summary>
public sealed class TowerDamageHealerSystem(BattleWorld world) : ISystem
{
    // He doesn't enter a tower that still trembles, so that he can be sent away.
    private readonly Filter platforms = world.Filter<BattlePlatform>().Without<PreparesDestroy>();
    private readonly Filter commandants = world.Filter<Commandant>()
        .Without<MovesToPosition>().Without<Route>().Without<InvisibleBlock>();

    public void Run()
    {
        foreach (var commandant in commandants)
            foreach (var platform in platforms)
            {
                if (world.Get<Placement>(commandant).placeId != world.Get<BattlePlatform>(platform).platformId)
                    continue;
                if (world.Has<Destroying>(platform))
                {
                    world.Add<ExecutesCommand>(commandant);
                    world.Add<Invisible>(commandant);
                    world.Add<Heal>(platform);
                }
                else
                {
                    world.Del<TookForTask>(platform);
                    world.Del<Invisible>(commandant);
                    world.EndErrand(commandant);
                }
            }
    }
}
