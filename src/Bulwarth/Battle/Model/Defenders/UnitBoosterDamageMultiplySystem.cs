/*
 * Writes the factor to stationed defenders on each run, with or without the booster, so it returns
 * to 1 on the first run after the booster is gone.
 */
namespace Tarrowind.Bulwarth.Battle.Model.Systems;

/// <summary>Strengthens all defenders while the commandant has super damage.</summary>
public sealed class UnitBoosterDamageMultiplySystem(BattleWorld world, GameConfiguration config) : ISystem
{
    private readonly Filter units = world.Filter<WallUnit>().With<AssignedToPlatform>();
    private readonly Filter boosted = world.Filter<Commandant>().With<SuperDamageBooster>();

    public void Run()
    {
        var factor = boosted.IsEmpty ? 1 : config.Booster(BoosterType.SuperDamage).multiplier;
        foreach (var unit in units)
            world.Get<UnitBoosterAttackMultiplier>(unit).multValue = factor;
    }
}
