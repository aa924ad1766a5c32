namespace Tarrowind.Bulwarth.Configuration;

/// <summary>Gold that an enemy leaves behind.</summary>
public sealed class GoldForKillBase(ConfigNode json)
{
    public readonly float probability = json["probability"].Float();
    public readonly double minAmount = json["min_amount"].Double(), maxAmount = json["max_amount"].Double();

    /// <summary>Seconds until the gold vanishes.</summary>
    public readonly float time = json["time"].Float();

    public readonly long unlockLevel = json["min_level"].Long();
}

public sealed class TrophyForKillBase(ConfigNode json)
{
    public readonly int unlockCastle = json["unlock_castle"].Int();
    public readonly float probability = json["probability"].Float();

    /// <summary>Seconds until the trophy vanishes.</summary>
    public readonly float time = json["time"].Float();
}
