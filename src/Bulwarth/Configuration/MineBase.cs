namespace Tarrowind.Bulwarth.Configuration;

/// <summary>What all gold mines have in common.</summary>
public sealed class MineBase(ConfigNode json)
{
    /// <summary>The period for which the mine's income is shown, in minutes.</summary>
    public readonly int mineTime = json["mine_time"].Int();
    public readonly int unlockLevel = json["unlock_level"].Int();

    /// <summary>Seconds after a collection until an advertisement can double the next one.</summary>
    public readonly long x2StartTime = json["x2_appear_start_time"].Long();
}
