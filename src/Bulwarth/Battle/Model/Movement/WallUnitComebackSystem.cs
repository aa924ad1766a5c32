namespace Tarrowind.Bulwarth.Battle.Model.Systems.Units;

/// <summary>
/// Sends defenders from a breaking tower to a free one, or else home. Also sends defenders without ammunition home. A pause stops
/// the delays too, so that the player has time to use the magic wand.
/// </summary>
public sealed class WallUnitComebackSystem(BattleWorld world, GameConfiguration config, IBattleSaveState saveState) : ISystem
{
    private const float LeavesAfter = 1, DiesAfter = 1.54f;

    private readonly Filter units =
        world.Filter<WallUnit>().With<AssignedToPlatform>().Without<MovesToPosition>().Without<ComingBack>().Without<Dead>();
    private readonly Filter towers = world.Filter<BattlePlatform>(), freeTowers = world.FreePlatforms();

    public void Run()
    {
        foreach (var unit in units)
            CheckDestination(unit, world.PlatformOf(unit, towers));
    }

    private void CheckDestination(Entity unit, Entity tower)
    {
        if (world.Has<AmmoEnded>(unit))
        {
            GoHome(unit, tower, config.data.unitsCommon.speedBackNoAmmoMp);
        }
        else if (!world.Has<Destroying>(tower))
        {
            world.Del<BlockComingBackDeadUnit>(unit);
            world.Del<BlockComingBackMoveUnit>(unit);
        }
        else if (world.TryGet<BlockComingBackDeadUnit>(unit, out var dying))
        {
            if (world.BattleTime >= dying.until)
                world.Add<Dead>(unit);
        }
        else if (world.TryGet<BlockComingBackMoveUnit>(unit, out var leaving))
        {
            if (world.BattleTime >= leaving.until)
                Leave(unit, tower);
        }
        else if (world.Has<RequiresFirstAid>(unit))
        {
            // He cannot leave in time, and first aid no longer saves him.
            world.EndRequest(unit);
            world.Del<RequiredHeal>(unit);
            world.Set(unit, new BlockComingBackDeadUnit { until = world.BattleTime + DiesAfter });
        }
        else
        {
            world.Set(unit, new BlockComingBackMoveUnit { until = world.BattleTime + LeavesAfter });
        }
    }

    private void Leave(Entity unit, Entity tower)
    {
        world.Del<BlockComingBackMoveUnit>(unit);
        var free = GetFreePlatform(unit, tower);
        if (free == Entity.None)
            GoHome(unit, tower, 1);
        else
            GoToOtherPlatform(unit, tower, free);
    }

    private Entity GetFreePlatform(Entity unit, Entity current)
    {
        var position = world.Get<BattlePlatform>(current).unitPosition;
        var nearest = Entity.None;
        var distance = float.PositiveInfinity;
        // Goes through all towers, because the order of the free ones changes. Of two equally near, it takes the later.
        foreach (var tower in towers)
        {
            if (!freeTowers.Contains(tower)
                || world.TryGet<SpecialPlatform>(tower, out var special) && special.unitType != world.Get<UnitType>(unit).type)
                continue;
            var away = Vector3.DistanceSquared(position, world.Get<BattlePlatform>(tower).unitPosition);
            if (away <= distance)
            {
                nearest = tower;
                distance = away;
            }
        }

        return nearest;
    }

    private void GoToOtherPlatform(Entity unit, Entity tower, Entity free)
    {
        LeavePlatform(unit, tower);
        world.SendToPlatform(unit, free);
        // His request isn't shown on the way, so his waiting time starts again.
        if (world.HasOpenRequest(unit))
            world.Add<UpdateTiming>(unit);
    }

    private void GoHome(Entity unit, Entity tower, float speedFactor)
    {
        LeavePlatform(unit, tower);
        world.EndRequest(unit);
        world.Del<AssignedToPlatform>(unit);
        world.Get<Movable>(unit).moveSpeed *= speedFactor;
        world.Set(unit, new Route
        {
            destinationId = (long)BuildingType.Barracks,
            finishPoint = config.HomeOfUnits(saveState.Castle),
        });
        world.Add<ComingBack>(unit);
    }

    /// <summary>Frees the tower for others, and cancels the commandant's visit to it.</summary>
    private void LeavePlatform(Entity unit, Entity tower)
    {
        world.Del<Target>(unit);
        world.Del<HasAssignedUnit>(tower);
        if (world.Has<Queued>(tower))
            world.Add<Cancelled>(tower);
    }
}
