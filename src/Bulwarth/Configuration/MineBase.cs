namespace Tarrowind.Bulwarth.Configuration;

/// <summary>What all gold mines have in common.</summary>
public sealed class MineBase(ConfigNode json)
{
    /// <summary>Minutes for which the mine's speed is told.</summary>
    public readonly int mineTime = json["mine_time"].Int();
    public readonly int unlockLevel = json["unlock_level"].Int();

    /// <summary>Seconds after the gold was taken until doubling it is offered for an advertisement.</summary>
    public readonly long x2StartTime = json["x2_appear_start_time"].Long();
}
