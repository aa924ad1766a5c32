/*
 * Ends the trembling that TowerDamageSelectSystem began; Destroying stays on the tower, which is
 * now open to repair.
 */
namespace Tarrowind.Bulwarth.Battle.Model.Systems.Tower;

/// <summary>A tower that has trembled long enough falls.</summary>
public sealed class TowerDestroyPreparationSystem(BattleWorld world) : ISystem
{
    private readonly Filter trembling = world.Filter<BattlePlatform>().With<PreparesDestroy>().With<PerformsAction>();

    public void Run()
    {
        foreach (var tower in trembling)
        {
            if (!world.HasFinishedAction(tower))
                continue;
            // The action must go, because TowerDamageTimeToHealSystem starts its own only on a
            // tower without one.
            world.EndAction(tower);
            world.Del<PreparesDestroy>(tower);
        }
    }
}
