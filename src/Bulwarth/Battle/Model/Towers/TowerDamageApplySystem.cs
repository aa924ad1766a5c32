namespace Tarrowind.Bulwarth.Battle.Model.Systems;

/// <summary>Starts the health of a broken tower at 0: it measures the progress of the repair.</summary>
public sealed class TowerDamageApplySystem(BattleWorld world) : ISystem
{
    private readonly Filter towers = world.Filter<BattlePlatform>().With<Destroying>().Without<Heal>();

    public void Run()
    {
        foreach (var tower in towers)
        {
            ref var health = ref world.Get<Health>(tower);
            if (health.currentAmount >= health.startAmount)
                health.currentAmount = 0;
        }
    }
}
