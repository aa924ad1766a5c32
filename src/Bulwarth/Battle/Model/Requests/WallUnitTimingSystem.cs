/*
 * Handles each new request once: UpdateTiming, set by WallUnitInventorySystem, is removed, and the
 * supply action gives way to one that lasts as long as all colours together.
 */
namespace Tarrowind.Bulwarth.Battle.Model.Systems.Units;

/// <summary>Starts the waiting time of a defender's request: first green, then yellow, then red.</summary>
public sealed class WallUnitTimingSystem(BattleWorld world, GameConfiguration config, IBattleSaveState saveState) : ISystem
{
    private readonly Filter units = world.Filter<WallUnit>().With<UpdateTiming>();

    public void Run()
    {
        foreach (var unit in units)
        {
            world.Del<UpdateTiming>(unit);
            var timings = config.Castle(saveState).reqItemTimings;
            // First aid has no branch of its own and shares the timings of ammunition.
            var colors = world.Has<RequiresWater>(unit) ? timings.water
                : world.Has<RequiresMagicHeal>(unit) ? timings.magicHeal
                : timings.ammo;

            var seconds = 0f;
            foreach (var color in colors)
                seconds += color;
            world.StartAction(unit, seconds);
            // The bounds are shares of the time still left. For 10, 10 and 5 seconds, green ends
            // with 0.6 left and red begins with 0.2 left.
            world.Set(unit, new EfficiencyLimits { upperBound = 1 - colors[0] / seconds, lowerBound = colors[^1] / seconds });
        }
    }
}
