namespace Tarrowind.Bulwarth.Battle.Model.Systems;

/// <summary>Subtracts the damage of this tick from the health of the enemies and the wall.</summary>
public sealed class ApplyDamageSystem(BattleWorld world) : ISystem
{
    private readonly Filter damaged = world.Filter<Health>().With<ApplyDamage>();

    public void Run()
    {
        foreach (var entity in damaged)
        {
            ref var health = ref world.Get<Health>(entity);
            health.currentAmount = Math.Max(health.currentAmount - world.Get<ApplyDamage>(entity).amount, 0);
            world.Del<ApplyDamage>(entity);
        }
    }
}
