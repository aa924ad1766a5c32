/*
 * Sets a random tower on fire whenever its TowerTrouble timer is due. Initialize adds the selector
 * only if the castle has fires and their unlock wave is reached; otherwise Run returns at once. A
 * chosen tower gets Fire, anything queued on it is cancelled, and commandants standing there are
 * sent home.
 */
using Tarrowind.Bulwarth.Battle.Model.Components.Selectors;

namespace Tarrowind.Bulwarth.Battle.Model.Systems.Tower;

/// <summary>Sets a tower on fire now and then. Until a tower has broken or burnt, prefers unmanned towers.</summary>
public sealed class TowerFireSelectSystem(
    BattleWorld world, GameConfiguration config, IBattleSaveState saveState, IRandomizer random) : ISystem
{
    private readonly TowerTrouble<TowerFireSelector> trouble = new(world, config, random);
    private readonly Filter standing = world.Filter<BattlePlatform>().Without<Destroying>().Without<Deferred>();
    private readonly Filter debuffed = world.Filter<FirstDebuff>();
    private readonly Filter commandants = world.Filter<Commandant>().With<StandOnPlatform>();

    public void Initialize()
    {
        var castle = config.Castle(saveState);
        if (castle.hasFires && saveState.HasReached(castle.fireUnlockWave))
            trouble.Begin();
    }

    public void Run()
    {
        if (!trouble.IsDue())
            return;

        // TowerDamageSelectSystem sets FirstDebuff as well, so the preference ends with the first
        // trouble of either kind. If all candidates are manned, one of them burns all the same.
        var tower = trouble.Choose(standing, debuffed.IsEmpty ? platform => !world.Has<HasAssignedUnit>(platform) : null);
        if (tower == Entity.None)
            return;

        world.Add<Fire>(tower);
        world.Add<FirstDebuff>(tower);
        if (world.Has<Queued>(tower))
            world.Add<Cancelled>(tower);
        foreach (var commandant in commandants)
            if (world.Get<StandOnPlatform>(commandant).platformId == world.Get<BattlePlatform>(tower).platformId)
                world.Add<GoHome>(commandant);
    }
}
