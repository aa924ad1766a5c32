namespace Tarrowind.Bulwarth.Battle.Model.Configurations;

/// <summary>The battlefield of one castle, read from its file. The buildings' positions are in the configuration.</summary>
public sealed class CastleLayout(ConfigNode json)
{
    public readonly EnemiesData Enemies = new(json["enemies"]);

    /// <summary>The platforms, by id.</summary>
    public readonly IReadOnlyDictionary<int, BattlePlatformData> Platforms =
        json["platforms"].Table("id", static platform => new BattlePlatformData(platform));

    public readonly GridConfigurationData Grid = new(json["grid"]);

    /// <exception cref="ConfigurationException">Something is missing or of the wrong kind.</exception>
    public static CastleLayout Load(string folder, int castle)
    {
        var file = $"castle-{castle}.json";
        List<string> faults = [];
        var layout = new CastleLayout(ConfigNode.Parse(file, File.ReadAllText(Path.Combine(folder, "battle", file)), faults));
        return faults.Count == 0 ? layout : throw new ConfigurationException(faults);
    }

    internal static Vector3 Point(ConfigNode json) => new(json["x"].Float(), json["y"].Float(), 0);
}

public sealed class EnemiesData(ConfigNode json)
{
    /// <summary>Enemies appear near this x, spread over the height of the road.</summary>
    public readonly Vector3 SpawnPosition = CastleLayout.Point(json["spawn"]);

    /// <summary>The y of the lowest and of the highest row.</summary>
    public readonly float LowerRow = json["road"]["lower"].Float(), UpperRow = json["road"]["upper"].Float();

    /// <summary>The foot of the wall. The attack ranges of defenders and enemies are measured from its x.</summary>
    public readonly Vector3 FrontLine = CastleLayout.Point(json["front_line"]);
}

/// <summary>A place on the wall for one defender.</summary>
public sealed class BattlePlatformData(ConfigNode json)
{
    public readonly Vector3 UnitPosition = CastleLayout.Point(json);

    /// <summary>The kind of defender that is stronger there; None on most platforms.</summary>
    public readonly WallUnitType SpecialUnitType = (WallUnitType)json["special"].Int(0);
}

/// <summary>The area in which defenders and the commandant can walk.</summary>
public sealed class GridConfigurationData(ConfigNode json)
{
    public readonly Rect Area = new(0, 0, json["width"].Float(), json["height"].Float());
    public readonly float TileSize = json["tile"].Float();

    public readonly Rect[] Obstacles = json["obstacles"].Array(obstacle => new Rect(
        obstacle["x"].Float(), obstacle["y"].Float(), obstacle["width"].Float(), obstacle["height"].Float()));
}
