namespace Tarrowind.Bulwarth.Battle.Model.Systems.Utilities;

/// <summary>Looks up platforms and their defenders, which are linked by the platform's id.</summary>
public static class PlatformActions
{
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

    /// <summary>Gives the platform to the defender, who sets out for it.</summary>
    public static void SendToPlatform(this BattleWorld world, Entity unit, Entity platform)
    {
        var data = world.Get<BattlePlatform>(platform);
        world.Set(unit, new AssignedToPlatform { platformId = data.platformId });
        world.Set(unit, new Route
        {
            destinationId = data.platformId,
            finishPoint = data.unitPosition - new Vector3(20, 0, 0),
        });
        world.Add<HasAssignedUnit>(platform);
    }

    /// <summary>Where defenders without a platform wait, before the door of the barracks.</summary>
    public static Vector3 HomeOfUnits(this GameConfiguration config, int castle)
    {
        var barracks = config.collections.buildings.GetById((int)BuildingType.Barracks)!.coordinates[castle - 1];
        return new Vector3(barracks.entryX - 50, barracks.entryY, 0);
    }
}
