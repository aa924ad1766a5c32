/*
 * One countdown serves all defenders, but each with a target rolls for himself. Success leaves
 * UnitRateCriticalDamage, which WallUnitAttackSystem spends.
 */
namespace Tarrowind.Bulwarth.Battle.Model.Systems.Units;

/// <summary>Decides at random, about once a second, which defenders land a critical hit.</summary>
public sealed class WallUnitCriticalHitSystem(BattleWorld world, IRandomizer random) : ISystem
{
    private readonly Filter units = world.UnitsAtPost().With<Combatant>().With<CriticalHit>().With<Target>().Without<Dead>();

    private float untilNextRoll = 1;

    public void Run()
    {
        untilNextRoll -= world.TimePassed;
        if (untilNextRoll > 0)
            return;

        // Starts afresh, without carrying over the time by which the tick overshot.
        untilNextRoll = random.Range(0.5f, 1.5f);
        foreach (var unit in units)
        {
            ref var critical = ref world.Get<CriticalHit>(unit);
            if (random.Range(0f, 1f) < critical.probability)
                world.Set(unit, new UnitRateCriticalDamage { CriticalRate = critical.hit + 1 });
        }
    }
}
