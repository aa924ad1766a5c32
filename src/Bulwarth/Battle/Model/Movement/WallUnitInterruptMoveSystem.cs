/*
 * Checks defenders on their way to a platform and, if it is breaking or burning, replaces the rest
 * of their way with the way back. Afterwards they have no platform and no request, and the
 * platform is free of them.
 */
namespace Tarrowind.Bulwarth.Battle.Model.Systems.Units;

/// <summary>Turns back defenders whose platform breaks or burns before they get there.</summary>
public sealed class WallUnitInterruptMoveSystem(BattleWorld world, GameConfiguration config, IBattleSaveState saveState) : ISystem
{
    private readonly Filter movingToTowerUnits =
        world.Filter<WallUnit>().With<AssignedToPlatform>().With<MovesToPosition>().Without<ComingBack>();

    private readonly Filter towers = world.Filter<BattlePlatform>();

    public void Run()
    {
        foreach (var unit in movingToTowerUnits)
        {
            var tower = world.PlatformOf(unit, towers);
            if (world.Has<Destroying>(tower) || world.Has<Fire>(tower))
                TurnBack(unit, tower);
        }
    }

    private void TurnBack(Entity unit, Entity tower)
    {
        world.Del<HasAssignedUnit>(tower);
        ref var way = ref world.Get<MovesToPosition>(unit);
        // The points already passed are walked in reverse, then home: after A and B, he goes B, A,
        // home. If he has reached none yet, he goes straight home.
        way.history!.Reverse();
        way.history.Add(config.HomeOfUnits(saveState.Castle));
        way = new MovesToPosition { points = way.history, history = [], destinationId = (long)BuildingType.Barracks };
        world.Add<ComingBack>(unit);
        world.Del<AssignedToPlatform>(unit);
        world.EndRequest(unit);
    }
}
