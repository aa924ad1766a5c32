using System.Numerics;
using Tarrowind.Bulwarth.Battle.Model.Components;
using Tarrowind.Bulwarth.Configuration;
using Tarrowind.Engine.Entities;

namespace Tarrowind.Bulwarth.Battle.Model.Systems.Utilities;

public static class PlatformActions
{
    /// <summary>Gives the platform to the defender, who sets out for it.</summary>
    public static void SendToPlatform(this BattleWorld world, Entity unit, Entity platform, long sourceId)
    {
        var data = world.Get<BattlePlatform>(platform);
        world.Set(unit, new AssignedToPlatform { platformId = data.platformId });
        world.Set(unit, new Route
        {
            sourceId = sourceId,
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
