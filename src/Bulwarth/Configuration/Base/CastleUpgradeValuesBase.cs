namespace Tarrowind.Bulwarth.Configuration.Base;

/// <summary>The values of one castle, by level of an upgrade.</summary>
public sealed class CastleUpgradeValuesBase(ConfigNode json)
{
    public readonly int castle = json["castle"].Int();
    public readonly float[] values = json["amount"].Filled().Array(value => value.Float());
}

public static class CastleUpgradeValues
{
    public static CastleUpgradeValuesBase[] ByCastle(this ConfigNode json) =>
        json.Filled().Array(castle => new CastleUpgradeValuesBase(castle));

    /// <summary>The value for a castle, counted from 1, at a level. Beyond the end of an array, its last value counts.</summary>
    public static float At(this CastleUpgradeValuesBase[] castles, int castle, int level = 0)
    {
        var values = castles[Math.Clamp(castle, 1, castles.Length) - 1].values;
        return values[Math.Clamp(level, 0, values.Length - 1)];
    }
}
