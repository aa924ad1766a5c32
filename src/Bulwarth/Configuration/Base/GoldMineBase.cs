/*
 * Reads a castle's mine from the configuration: three starting values and, for each of them, a
 * list of MineUpgradeBase steps.
 */
namespace Tarrowind.Bulwarth.Configuration.Base;

/// <summary>The mine of one castle.</summary>
public sealed class GoldMineBase(ConfigNode json) : BaseEntity(json)
{
    /// <summary>
    /// These have no fallback, so a missing or non-numeric value is noted as a fault and read as 0.
    /// </summary>
    public readonly CurrencyAmount initCapacity = json["init_capacity"].Double(),
        initSpeed = json["init_speed"].Double(),
        initSecondToFill = json["init_second_to_fill"].Double();

    public readonly MineUpgradeBase[] capacities = json["capacity"].Array(step => new MineUpgradeBase(step)),
        speeds = json["speed"].Array(step => new MineUpgradeBase(step)),
        secondToFills = json["second_to_fill"].Array(step => new MineUpgradeBase(step));
}

public sealed class MineUpgradeBase(ConfigNode json)
{
    /// <summary>
    /// A step may omit either number, which then reads as 0 without a fault.
    /// </summary>
    public readonly CurrencyAmount goldPrice = json["gold_price"].Double(0), value = json["value"].Double(0);

    /// <summary>The wave of this castle from which the step is sold.</summary>
    public readonly int unlockWave = json["wave"].Int(0);
}
