/*
 * Starts the supply action of living defenders at their posts who have neither an action nor an
 * open request. When that action has finished, WallUnitInventorySystem decides whether they may
 * ask for something.
 */
namespace Tarrowind.Bulwarth.Battle.Model.Systems.Units;

/// <summary>Decides how long a defender's supplies last. In the first waves they last longer.</summary>
public sealed class WallUnitStartUseItemSystem(
    BattleWorld world, GameConfiguration config, IBattleSaveState saveState, IRandomizer random) : ISystem
{
    private readonly Filter idleUnits = world.UnitsAtPost().Without<PerformsAction>().Without<Dead>();

    public void Run()
    {
        foreach (var unit in idleUnits)
        {
            // A defender who is still waiting mustn't get a new supply time in place of his
            // waiting time.
            if (world.HasOpenRequest(unit))
                continue;
            var load = world.Get<WallUnit>(unit);
            // For limits of 10 and 20, a draw of 12 and a multiplier of 1.5, the supplies last 18
            // seconds.
            var seconds = random.Range(load.minAttackDuration, load.maxAttackDuration);
            world.StartAction(unit, seconds * GetDurationMultiplier(world.Get<UnitType>(unit).type));
        }
    }

    private float GetDurationMultiplier(WallUnitType type)
    {
        var wave = saveState.Wave;
        // The last record only marks the end of the list.
        if (wave >= config.collections.levels.Count || config.collections.levels.GetById(wave) is not { } level)
            return 1;
        return type switch
        {
            WallUnitType.Archer => level.archerItemUseMult,
            WallUnitType.Thrower => level.throwerItemUseMult,
            WallUnitType.Magician => level.magicianItemUseMult,
            _ => 1,
        };
    }
}
