/*
 * Adds progress to the health of each platform with Heal: the repair rate per second times the
 * time passed in the tick. TowerDamageTimeToHealSystem derives the length of the repair from the
 * same rate, so a change to RepairRate affects both.
 */
namespace Tarrowind.Bulwarth.Battle.Model.Systems.Tower;

/// <summary>Advances the progress of a repair. <see cref="TowerDamageTimeToHealSystem"/> ends it.</summary>
public sealed class TowerDamageHealSystem(
    BattleWorld world, GameConfiguration config, IUpgradingState upgradingState, IBattleSaveState saveState) : ISystem
{
    private readonly Filter towers = world.Filter<BattlePlatform>().With<Heal>();

    public void Run()
    {
        foreach (var tower in towers)
        {
            ref var health = ref world.Get<Health>(tower);
            // The last step can overshoot startAmount by up to one tick's progress; the exact
            // value is set when the repair ends.
            if (health.currentAmount < health.startAmount)
                health.currentAmount += config.RepairRate(upgradingState, saveState.Castle) * world.TimePassed;
        }
    }
}

internal static class Repair
{
    /// <summary>Health per second.</summary>
    public static float RepairRate(this GameConfiguration config, IUpgradingState upgrades, int castle) =>
        config.data.tower.hps.At(castle, upgrades.GetStorageByKey(castle).TowerHealLevel);
}
