namespace Tarrowind.Bulwarth.Configuration.Base;

/// <summary>A building behind the wall, which trains defenders or makes items.</summary>
public sealed class BuildingBase(ConfigNode json) : BaseEntity(json)
{
    public readonly string name = json["name"].Text();
    public readonly int castleToUnlock = json["castle_to_unlock"].Int();

    /// <summary>Seconds, by level of the production upgrade.</summary>
    public readonly CastleUpgradeValuesBase[] productionTime = json["prod_time"].ByCastle();

    /// <summary>The building's position, by castle.</summary>
    public readonly BuildingCoordinateBase[] coordinates =
        json["coordinates"].Filled().Array(castle => new BuildingCoordinateBase(castle));
}

public sealed class BuildingCoordinateBase(ConfigNode json)
{
    public readonly int castle = json["castle"].Int();
    public readonly float posX = json["posX"].Float(), posY = json["posY"].Float();

    /// <summary>Where the commandant stands to use the building; at the barracks, where new defenders appear.</summary>
    public readonly float entryX = json["entryX"].Float(), entryY = json["entryY"].Float();
}
