/*
 * Breaks a random tower whenever its TowerTrouble timer is due. Initialize has to run first and
 * adds the selector only from the unlock wave on; without it, IsDue stays false. Break marks the
 * tower as Destroying at once and starts the trembling, which TowerDestroyPreparationSystem ends.
 * Commandants on the tower are sent home while it still trembles.
 */
using Tarrowind.Bulwarth.Battle.Model.Components.Tasks;
using Tarrowind.Bulwarth.Battle.Model.Components.Selectors;

namespace Tarrowind.Bulwarth.Battle.Model.Systems.Tower;

/// <summary>Breaks a tower now and then. It trembles first, so that the men on it can leave.</summary>
public sealed class TowerDamageSelectSystem(
    BattleWorld world, GameConfiguration config, IBattleSaveState saveState, TutorialManager tutorialManager, IRandomizer random)
    : ISystem
{
    private const float TremblesFor = 1.5f, CommandantStaysFor = 1;

    private readonly TowerTrouble<TowerDamageSelector> trouble = new(world, config, random);
    private readonly Filter standing = world.Filter<BattlePlatform>().Without<Fire>().Without<Deferred>();
    private readonly Filter debuffed = world.Filter<FirstDebuff>();
    private readonly Filter placedUnits = world.Filter<WallUnit>().With<AssignedToPlatform>();
    private readonly Filter commandants = world.Filter<Commandant>().With<StandOnPlatform>();

    public void Initialize()
    {
        if (saveState.Wave >= config.data.wall.unlockDestroyLevel)
            trouble.Begin();
    }

    public void Run()
    {
        if (!trouble.IsDue())
            return;

        // The first tower that the player ever has to repair is an unmanned one if possible, so that no defender is lost.
        var sparesUnits = tutorialManager.CurrentStepInMain() <= LessonStep.RepairTower
            && saveState.Wave == config.data.wall.unlockDestroyLevel && placedUnits.Count < standing.Count;
        // The preference is no guarantee: if each candidate is manned, Choose picks one of those.
        var tower = trouble.Choose(standing, sparesUnits ? platform => !world.Has<HasAssignedUnit>(platform) : null);
        if (tower != Entity.None)
            Break(tower);
    }

    private void Break(Entity tower)
    {
        world.Set(tower, new Destroying { startDestroyTime = (long)world.BattleTime });
        // TowerFireSelectSystem reads this mark too and stops preferring unmanned towers once it
        // exists.
        if (debuffed.IsEmpty)
            world.Add<FirstDebuff>(tower);
        world.Add<TookForTask>(tower);
        world.Add<PreparesDestroy>(tower);
        // The action times PreparesDestroy. While that component is there, TowerDamageHealerSystem
        // ignores the tower, so no repair starts.
        world.StartAction(tower, TremblesFor);
        if (world.Has<Queued>(tower))
            world.Add<Cancelled>(tower);

        var place = world.Get<BattlePlatform>(tower).platformId;
        foreach (var commandant in commandants)
        {
            // A commandant who is already blocked has a callback pending and must not get a second
            // one.
            if (world.Get<StandOnPlatform>(commandant).platformId != place || world.Has<InvisibleBlock>(commandant))
                continue;
            world.Add<InvisibleBlock>(commandant);
            // One second is shorter than the 1.5 seconds of trembling, so he is sent off before
            // the tower becomes open to repair.
            world.After(CommandantStaysFor, () =>
            {
                // The player may have sent the commandant elsewhere already.
                if (world.Get<Placement>(commandant).placeId == place)
                    world.Add<GoHome>(commandant);
                // Removed even if he has moved on, because TowerDamageHealerSystem skips a
                // commandant with InvisibleBlock.
                world.Del<InvisibleBlock>(commandant);
            });
        }
    }
}
