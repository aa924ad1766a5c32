namespace Tarrowind.Bulwarth.Battle.Model.Systems.Utilities;

/// <summary>People know their platform by its id.</summary>
public static class PlatformActions
{
    /// <summary>The one with this id, if it is among those.</summary>
    public static Entity FindPlatform(this BattleWorld world, Filter platforms, long id)
    {
        foreach (var platform in platforms)
            if (world.Get<BattlePlatform>(platform).platformId == id)
                return platform;
        return Entity.None;
    }

    /// <summary>The one that a defender stands on or sets out for, if it is among those.</summary>
    public static Entity PlatformOf(this BattleWorld world, Entity unit, Filter platforms) =>
        world.TryGet<AssignedToPlatform>(unit, out var place) ? world.FindPlatform(platforms, place.platformId) : Entity.None;

    /// <summary>Whose platform it is, if he is among those.</summary>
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
