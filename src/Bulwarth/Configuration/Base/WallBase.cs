namespace Tarrowind.Bulwarth.Configuration.Base;

public sealed class WallBase(ConfigNode json)
{
    /// <summary>The first wave in which towers break.</summary>
    public readonly int unlockDestroyLevel = json["unlock_destroy_level"].Int();

    /// <summary>Factor on the damage of a defender who stands on a tower made for their kind.</summary>
    public readonly float specialTowerMultiplier = json["special_towers_mp"].Float();

    /// <summary>Seconds until the next tower breaks or burns.</summary>
    public readonly float minFireStart = json["min_fire_start"].Float(), maxFireStart = json["max_fire_start"].Float();

    /// <summary>By level of the wall.</summary>
    public readonly CastleUpgradeValuesBase[] health = json["health"].ByCastle();
}

public sealed class TowerBase(ConfigNode json)
{
    public readonly float health = json["health"].Float();

    /// <summary>Health that a repair restores per second, by level of the tower repair upgrade.</summary>
    public readonly CastleUpgradeValuesBase[] hps = json["hps"].ByCastle();
}
