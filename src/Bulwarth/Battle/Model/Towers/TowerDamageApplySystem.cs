namespace Tarrowind.Bulwarth.Battle.Model.Systems;

/// <summary>The health of a platform is how far its repair has come: a fallen one begins at nothing.</summary>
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
