namespace Tarrowind.Bulwarth.Battle.Model.Systems.Enemies;

/// <summary>Deals the damage of all attacking enemies to the wall. Dying enemies deal none.</summary>
public sealed class EnemiesAttackSystem(BattleWorld world) : ISystem
{
    private readonly Filter attackers = world.Filter<Enemy>().With<Combatant>().With<CanAttack>().Without<Dead>();
    private readonly Filter walls = world.Filter<Wall>().With<Health>();

    public void Run()
    {
        var sum = 0f;
        foreach (var attacker in attackers)
            sum += world.Get<Combatant>(attacker).dps;
        foreach (var wall in walls)
            world.Set(wall, new ApplyDamage { amount = sum * world.TimePassed });
    }
}
