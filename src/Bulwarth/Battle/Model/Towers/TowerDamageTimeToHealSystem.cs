/*
 * Runs a repair as a timed action on a tower that has both Destroying and Heal. The first tick
 * starts the action, later ones wait for it, and the end restores the health and removes both
 * components, which takes the tower out of the filter.
 */
namespace Tarrowind.Bulwarth.Battle.Model.Systems.Tower;

/// <summary>Times a repair, and makes the tower whole at its end.</summary>
public sealed class TowerDamageTimeToHealSystem(
    BattleWorld world,
    GameConfiguration config,
    IUpgradingState upgradingState,
    ArtifactManager artifacts,
    IBattleSaveState saveState) : ISystem
{
    private readonly Filter towers = world.Filter<BattlePlatform>().With<Destroying>().With<Heal>();

    public void Run()
    {
        foreach (var tower in towers)
        {
            if (!world.Has<PerformsAction>(tower))
            {
                // For example, 300 health at 20 per second takes 15 seconds, and a TowerHeal value
                // of 3 shortens that to 12.
                var seconds = config.data.tower.health / config.RepairRate(upgradingState, saveState.Castle);
                world.StartAction(tower, seconds - artifacts.GetValueForStat(StatType.TowerHeal));
            }
            else if (world.HasFinishedAction(tower))
            {
                world.EndAction(tower);
                ref var health = ref world.Get<Health>(tower);
                // Needed because the artifact shortens the time but not the rate, so the progress
                // can still be short of full here.
                health.currentAmount = health.startAmount;
                world.Del<Heal>(tower);
                world.Del<Destroying>(tower);
            }
        }
    }
}
