namespace Tarrowind.Bulwarth.Battle.Model.Systems;

/// <summary>Strengthens defenders on a platform that was made for their kind.</summary>
public sealed class UnitAttackTowerBonusSystem(BattleWorld world, GameConfiguration config) : ISystem
{
    private readonly Filter units =
        world.Filter<WallUnit>().With<Combatant>().With<AssignedToPlatform>().With<CanAttack>().Without<MovesToPosition>();

    private readonly Filter platforms = world.Filter<BattlePlatform>().With<SpecialPlatform>();

    public void Run()
    {
        foreach (var unit in units)
            world.Get<UnitTowerAttackMultiplier>(unit).multValue =
                StandsOnItsOwn(unit) ? config.data.wall.specialTowerMultiplier : 1;
    }

    private bool StandsOnItsOwn(Entity unit) =>
        world.TryGet<SpecialPlatform>(world.PlatformOf(unit, platforms), out var platform)
        && platform.unitType == world.Get<UnitType>(unit).type;
}
