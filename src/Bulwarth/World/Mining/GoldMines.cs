namespace Tarrowind.Bulwarth.World.Mining;

/// <summary>
/// The gold mines of all castles. A mine's gold is calculated from its upgrades and the time of its last collection, so it also
/// fills while the game is closed. Most members are about the mine of the player's current castle.
/// </summary>
/// <param name="totalTime">Seconds since the first launch, by the trusted clock.</param>
public sealed class GoldMines(
    GameConfiguration config, BattleSaveState battles, UpgradingManager upgrades, ShoppingManager shopping,
    TutorialManager tutorial, Func<long> totalTime)
{
    /// <summary>Gold in the mine when the tutorial explains it.</summary>
    private const int LessonGold = 1000;

    /// <summary>The upgrades sold for a mine.</summary>
    public static ReadOnlySpan<UpgradeType> Upgrades => [UpgradeType.GoldMineCapacity, UpgradeType.GoldMineSecondToFill];

    public bool IsOpen => battles.Wave >= config.data.mine.unlockLevel;

    /// <summary>The level shown to the player: 1 plus the number of upgrades.</summary>
    public int Level =>
        1 + Steps(battles.Castle, UpgradeType.GoldMineCapacity) + Steps(battles.Castle, UpgradeType.GoldMineSecondToFill);

    /// <summary>What <see cref="Take"/> would collect now.</summary>
    public MineFill Waiting
    {
        get
        {
            var fill = Fill(battles.Castle);
            return tutorial.CurrentStepInMain() == LessonStep.TakeFromMine
                ? fill with { Mined = Math.Min(LessonGold, fill.Capacity) }
                : fill;
        }
    }

    /// <summary>Seconds until an ad can double the collected gold again; 0 if it can now.</summary>
    public long SecondsUntilDouble => Math.Max(0, TakenAt(battles.Castle) + config.data.mine.x2StartTime - totalTime());

    /// <summary>How full the mines of all open castles are together, from 0 to 1.</summary>
    public double PartOfAll
    {
        get
        {
            var mined = 0d;
            var capacity = 0d;
            foreach (var castle in config.collections.castles)
            {
                if (!battles.IsOpen(castle.Id, config))
                    continue;
                var fill = Fill(castle.Id);
                mined += fill.Mined;
                capacity += fill.Capacity;
            }

            return mined / capacity;
        }
    }

    public MineFill Fill(int castle)
    {
        var capacity = Value(castle, UpgradeType.GoldMineCapacity);
        var seconds = Value(castle, UpgradeType.GoldMineSecondToFill);
        var part = Math.Clamp((totalTime() - TakenAt(castle)) / seconds, 0, 1);
        return new MineFill(part * capacity, capacity, seconds, TakenAt(castle) + (long)Math.Ceiling(seconds));
    }

    /// <summary>Pays out the waiting gold, times the multiplier, and empties the mine.</summary>
    public void Take(int multiplier)
    {
        shopping.AddMoney(Waiting.Mined * multiplier);
        // Not 0, which means "never".
        battles.CastleTakeMoneyTimes[battles.Castle] = Math.Max(1, totalTime());
        upgrades.Save();
    }

    /// <summary>The capacity in gold, or the time to fill in seconds.</summary>
    public double Value(UpgradeType upgrade) => Value(battles.Castle, upgrade);

    /// <summary>The next step on sale; null after the last one.</summary>
    public MineUpgradeBase? Next(UpgradeType upgrade)
    {
        var sold = Sold(battles.Castle, upgrade);
        var bought = Steps(battles.Castle, upgrade);
        return bought < sold.Length ? sold[bought] : null;
    }

    /// <summary>Whether the player has reached the wave that unlocks this step.</summary>
    public bool IsReached(MineUpgradeBase step) => battles.HasReached(step.unlockWave);

    public bool CanBuy(UpgradeType upgrade) =>
        Next(upgrade) is { } step && IsReached(step) && shopping.IsEnoughMoney(step.goldPrice);

    /// <returns>Whether the next step was bought. If not, nothing has changed.</returns>
    public bool Buy(UpgradeType upgrade)
    {
        if (!CanBuy(upgrade))
            return false;
        shopping.SpendMoney(Next(upgrade)!.goldPrice);
        upgrades.State.GetStorageByKey(battles.Castle).Raise(upgrade);
        upgrades.Save();
        return true;
    }

    /// <summary>
    /// When the mine was last emptied. The first castle's mine starts full, as if last emptied before the first launch.
    /// </summary>
    private long TakenAt(int castle) => battles.CastleTakeMoneyTimes.GetValueOrDefault(castle) switch
    {
        0 when castle == 1 => -(long)Math.Ceiling(Mine(castle).initSecondToFill),
        var time => time,
    };

    private double Value(int castle, UpgradeType upgrade) => Steps(castle, upgrade) switch
    {
        0 => upgrade == UpgradeType.GoldMineCapacity ? Mine(castle).initCapacity : Mine(castle).initSecondToFill,
        var steps => Sold(castle, upgrade)[steps - 1].value,
    };

    /// <summary>
    /// The number of steps bought, but no more than are on sale: a save may come from a game that sold more.
    /// </summary>
    private int Steps(int castle, UpgradeType upgrade)
    {
        var bought = upgrades.State.GetStorageByKey(castle);
        var steps = upgrade == UpgradeType.GoldMineCapacity
            ? bought.GoldMineCapacity
            : bought.GoldMineSpeed + bought.GoldMineSecondToFill;
        return Math.Clamp(steps, 0, Sold(castle, upgrade).Length);
    }

    private MineUpgradeBase[] Sold(int castle, UpgradeType upgrade) =>
        upgrade == UpgradeType.GoldMineCapacity ? Mine(castle).capacities : Mine(castle).secondToFills;

    private GoldMineBase Mine(int castle) => config.collections.goldMines[castle];
}
