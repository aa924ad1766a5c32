/*
 * Needs the Damagable marks that SelectEnemyForAttackSystem sets, and collects damage in
 * ApplyDamage, which ApplyDamageSystem then subtracts from the health.
 */
namespace Tarrowind.Bulwarth.Battle.Model.Systems.Units;

/// <summary>Adds up the damage of this tick. A defender hits every targeted enemy in range, not only his own target.</summary>
public sealed class WallUnitAttackSystem(BattleWorld world, EnemiesData enemiesData) : ISystem
{
    private readonly Filter units = world.UnitsAtPost().With<Combatant>().Without<Dead>();

    private readonly Filter enemies = world.Filter<Enemy>().With<Health>().With<Ready>().With<Damagable>();

    public void Run()
    {
        foreach (var unit in units)
        {
            var damage = world.DamagePerSecond(unit);
            // The smallest X in range, as X grows towards the wall: a front line at 500 and a
            // radius of 200 reach enemies from 300 on.
            var reach = enemiesData.FrontLine.X - world.Get<AttackRadius>(unit).distance;
            foreach (var enemy in enemies)
                if (world.Get<Position>(enemy).position.X >= reach)
                    world.Add<ApplyDamage>(enemy).amount += damage * world.TimePassed;
            HitCritically(unit, damage);
        }

        // Only after the last defender, because each of them needs the marks. Enemies must be
        // targeted again to be hit next time.
        foreach (var enemy in enemies)
            world.Del<Damagable>(enemy);
    }

    private void HitCritically(Entity unit, float damage)
    {
        if (!world.TryGet<UnitRateCriticalDamage>(unit, out var critical) || !world.TryGet<Target>(unit, out var target))
            return;
        // Spent only with a target; otherwise it waits. It isn't scaled by the tick: a rate of 3
        // at 10 damage per second adds 30 at once.
        world.Del<UnitRateCriticalDamage>(unit);
        world.Add<ApplyDamage>(target.targetEntity).amount += damage * critical.CriticalRate;
        world.Add<VisualCriticalHit>(unit).amount += damage * critical.CriticalRate;
    }
}
