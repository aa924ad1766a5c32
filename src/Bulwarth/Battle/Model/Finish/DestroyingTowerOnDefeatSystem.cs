/*
 * Reads the wall's health rather than Defeated, so a defeat that leaves the wall standing doesn't
 * bring down the towers. Collapse only sets and removes markers, and repeats in each run while the
 * health stays below the limit.
 */
namespace Tarrowind.Bulwarth.Battle.Model.Systems;

/// <summary>When the wall falls, all towers collapse in flames and all defenders die.</summary>
public sealed class DestroyingTowerOnDefeatSystem(BattleWorld world) : ISystem
{
    private const float Broken = 0.1f;

    private readonly Filter walls = world.Filter<Wall>().With<Health>();
    private readonly Filter climbers = world.Filter<Commandant>().With<StandOnPlatform>(), defenders = world.Filter<WallUnit>();
    private readonly Filter standing = world.Filter<BattlePlatform>().Without<Destroying>();

    public void Run()
    {
        foreach (var wall in walls)
            if (world.Get<Health>(wall).currentAmount < Broken)
                Collapse();
    }

    private void Collapse()
    {
        world.AddToAll<GoHome>(climbers);
        // CommandantGoHomeSystem passes over anyone with ExecutesCommand, so an unfinished errand
        // would keep him there.
        world.DelFromAll<ExecutesCommand>(climbers);
        world.DelFromAll<Invisible>(climbers);
        world.AddToAll<Dead>(defenders);
        // Must precede Destroying, which takes the towers out of this filter.
        world.AddToAll<Fire>(standing);
        world.AddToAll<Destroying>(standing);
    }
}
