namespace Tarrowind.Bulwarth.Battle.Model.Systems.Utilities;

/// <summary>Looks up platforms and their defenders, which are linked by the platform's id.</summary>
public static class PlatformActions
{
    /// <summary>The defenders who have arrived on their platforms and may attack.</summary>
    public static FilterQuery UnitsAtPost(this BattleWorld world) =>
        world.Filter<WallUnit>().With<AssignedToPlatform>().With<CanAttack>().Without<MovesToPosition>();

    /// <summary>The platforms to which a defender can be sent. Some strengthen only one kind: <see cref="IsMadeFor"/>.</summary>
    public static FilterQuery FreePlatforms(this BattleWorld world) =>
        world.Filter<BattlePlatform>().Without<Deferred>().Without<HasAssignedUnit>().Without<Destroying>().Without<Fire>();

    /// <summary>The platform with this id, or none if it is not in the filter.</summary>
    public static Entity FindPlatform(this BattleWorld world, Filter platforms, long id)
    {
        foreach (var platform in platforms)
            if (world.Get<BattlePlatform>(platform).platformId == id)
                return platform;
        return Entity.None;
    }

    /// <summary>The platform that a defender stands on or walks to, or none if it is not in the filter.</summary>
    public static Entity PlatformOf(this BattleWorld world, Entity unit, Filter platforms) =>
        world.TryGet<AssignedToPlatform>(unit, out var place) ? world.FindPlatform(platforms, place.platformId) : Entity.None;

    /// <summary>The defender of this platform, or none if he is not in the filter.</summary>
    public static Entity FindUnit(this BattleWorld world, Filter units, long platformId)
    {
        foreach (var unit in units)
            if (world.Get<AssignedToPlatform>(unit).platformId == platformId)
                return unit;
        return Entity.None;
    }

    /// <summary>Whether the platform makes this defender's kind stronger. False if either doesn't exist.</summary>
    public static bool IsMadeFor(this BattleWorld world, Entity platform, Entity unit) =>
        world.TryGet<SpecialPlatform>(platform, out var special) && world.TryGet<UnitType>(unit, out var kind)
        && special.unitType == kind.type;

    /// <summary>Orders a new defender to appear on the platform itself, without a walk from the barracks.</summary>
    public static void SpawnUnitOn(this BattleWorld world, Entity platform)
    {
        world.Set(platform, new SpawnWallUnit { spawnPosition = PostOf(world.Get<BattlePlatform>(platform)) });
        // Reserves the platform: the defender may appear some ticks later, and nobody else must be sent here until then.
        world.Add<HasAssignedUnit>(platform);
    }

    /// <summary>Assigns a new defender to the platform on which he has appeared.</summary>
    public static void Station(this BattleWorld world, Entity unit, long platformId)
    {
        world.Set(unit, new AssignedToPlatform { platformId = platformId });
        world.Set(unit, new Placement { placeId = platformId });
    }

    /// <summary>Assigns the platform to the defender and sends him there.</summary>
    public static void SendToPlatform(this BattleWorld world, Entity unit, Entity platform)
    {
        var data = world.Get<BattlePlatform>(platform);
        world.Set(unit, new AssignedToPlatform { platformId = data.platformId });
        world.Set(unit, new Route { destinationId = data.platformId, finishPoint = PostOf(data) });
        world.Add<HasAssignedUnit>(platform);
    }

    /// <summary>Where defenders go when they come back from the wall, in front of the barracks.</summary>
    public static Vector3 HomeOfUnits(this GameConfiguration config, int castle)
    {
        var barracks = config.collections.buildings[(int)BuildingType.Barracks].coordinates[castle - 1];
        return new Vector3(barracks.entryX - 50, barracks.entryY, 0);
    }

    private static Vector3 PostOf(BattlePlatform platform) => platform.unitPosition - new Vector3(20, 0, 0);
}
