namespace Tarrowind.Bulwarth.Battle.Model.Systems.Units;

/// <summary>Selects the tapped defender, if he has no platform yet. A tap on a platform then sends him there.</summary>
public sealed class WallUnitClickSystem(BattleWorld world) : ISystem
{
    private readonly Filter units = world.Filter<WallUnit>().With<Clicked>(), selected = world.Filter<WallUnit>().With<Selected>();

    public void Run()
    {
        foreach (var unit in units)
        {
            world.Del<Clicked>(unit);
            if (world.Has<AssignedToPlatform>(unit))
                continue;
            // Not "continue": taps on other defenders wait for the next tick.
            if (world.Has<Selected>(unit))
                break;
            world.DelFromAll<Selected>(selected);
            world.Add<JumpAnim>(unit);
            world.Add<Selected>(unit);
        }
    }
}
