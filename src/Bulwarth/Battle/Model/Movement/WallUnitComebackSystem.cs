namespace Tarrowind.Bulwarth.Battle.Model.Systems.Units;

/// <summary>
/// Takes defenders off a tower that breaks: to the next free one, else home. A defender without ammunition goes home too, and
/// is lost.
/// </summary>
public sealed class WallUnitComebackSystem(BattleWorld world, GameConfiguration config, IBattleSaveState saveState) : ISystem
{
    private const float LeavesAfter = 1, DiesAfter = 1.54f;

    private readonly Filter units =
        world.Filter<WallUnit>().With<AssignedToPlatform>().Without<MovesToPosition>().Without<ComingBack>();
    private readonly Filter towers = world.Filter<BattlePlatform>(), freeTowers = world.FreePlatforms();

    public void Run()
    {
        foreach (var unit in units)
            CheckDestination(unit, world.PlatformOf(unit, towers));
    }

    private void CheckDestination(Entity unit, Entity tower)
    {
        if (world.Has<BlockComingBackDeadUnit>(unit) || world.Has<BlockComingBackMoveUnit>(unit) || world.Has<Dead>(unit))
            return;
        if (world.Has<Destroying>(tower))
        {
            if (world.Has<RequiresFirstAid>(unit))
                DelayDeadUnit(unit);
            else
                DelayMoveUnit(tower, unit);
        }
        else if (world.Has<AmmoEnded>(unit))
        {
            GoHome(unit, tower, config.data.unitsCommon.speedBackNoAmmoMp);
        }
    }

    /// <summary>A wounded defender cannot leave in time, and first aid no longer saves him.</summary>
    private void DelayDeadUnit(Entity unit)
    {
        world.Add<BlockComingBackDeadUnit>(unit);
        world.Del<RequiresFirstAid>(unit);
        world.Del<RequiredHeal>(unit);
        world.After(DiesAfter, () =>
        {
            if (unit.IsAlive)
                world.Add<Dead>(unit);
        });
    }

    private void DelayMoveUnit(Entity tower, Entity unit)
    {
        world.Add<BlockComingBackMoveUnit>(unit);
        world.After(LeavesAfter, () =>
        {
            if (!unit.IsAlive || world.Has<Dead>(unit))
                return;
            world.Del<BlockComingBackMoveUnit>(unit);
            var free = GetFreePlatform(unit, tower);
            if (free == Entity.None)
                GoHome(unit, tower, 1);
            else
                GoToOtherPlatform(unit, tower, free);
        });
    }

    private Entity GetFreePlatform(Entity unit, Entity current)
    {
        var position = world.Get<BattlePlatform>(current).unitPosition;
        var (nearest, distance) = (Entity.None, float.PositiveInfinity);
        // Through all of them, as the free ones change places: of two that are as near, the later is taken.
        foreach (var tower in towers)
        {
            if (!freeTowers.Contains(tower)
                || world.TryGet<SpecialPlatform>(tower, out var special) && special.unitType != world.Get<UnitType>(unit).type)
                continue;
            var away = Vector3.DistanceSquared(position, world.Get<BattlePlatform>(tower).unitPosition);
            if (away <= distance)
                (nearest, distance) = (tower, away);
        }

        return nearest;
    }

    private void GoToOtherPlatform(Entity unit, Entity tower, Entity free)
    {
        LeavePlatform(unit, tower);
        world.SendToPlatform(unit, free);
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

    /// <summary>Also cancels the commandant's visit to that tower.</summary>
    private void LeavePlatform(Entity unit, Entity tower)
    {
        world.Del<Target>(unit);
        world.Del<HasAssignedUnit>(tower);
        if (world.Has<Queued>(tower))
            world.Add<Cancelled>(tower);
    }
}
