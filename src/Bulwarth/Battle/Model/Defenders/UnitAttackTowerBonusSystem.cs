/*
 * Writes the factor anew on each run, so a defender at a post that isn't made for him falls back
 * to 1. Those away from their post keep their last factor.
 */
namespace Tarrowind.Bulwarth.Battle.Model.Systems;

/// <summary>Strengthens defenders on a platform that was made for their kind.</summary>
public sealed class UnitAttackTowerBonusSystem(BattleWorld world, GameConfiguration config) : ISystem
{
    private readonly Filter units = world.UnitsAtPost().With<Combatant>();

    private readonly Filter platforms = world.Filter<BattlePlatform>().With<SpecialPlatform>();

    public void Run()
    {
        foreach (var unit in units)
            world.Get<UnitTowerAttackMultiplier>(unit).multValue =
                world.IsMadeFor(world.PlatformOf(unit, platforms), unit) ? config.data.wall.specialTowerMultiplier : 1;
    }
}
