namespace Tarrowind.Bulwarth.World.Mining;

/// <summary>
/// The gold mines of all castles. A mine's gold is calculated from its upgrades and the time of its last collection, so it also
/// fills while the game is closed.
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

    /// <summary>The level shown to the player: 1 plus the number of upgrades.</summary>
    public int Level(int castle) =>
        1 + Steps(castle, UpgradeType.GoldMineCapacity) + Steps(castle, UpgradeType.GoldMineSecondToFill);

    public MineFill Fill(int castle)
    {
        var capacity = Value(castle, UpgradeType.GoldMineCapacity);
        var seconds = Value(castle, UpgradeType.GoldMineSecondToFill);
        var part = Math.Clamp((totalTime() - TakenAt(castle)) / seconds, 0, 1);
        return new MineFill(part * capacity, capacity, seconds, TakenAt(castle) + (long)Math.Ceiling(seconds));
    }

    /// <summary>What <see cref="Take"/> would collect now.</summary>
    public MineFill Waiting(int castle)
    {
        var fill = Fill(castle);
        return tutorial.CurrentStepInMain() == LessonStep.TakeFromMine
            ? fill with { Mined = Math.Min(LessonGold, fill.Capacity) }
            : fill;
    }

    /// <summary>Seconds until an ad can double the collected gold again; 0 if it can now.</summary>
    public long SecondsUntilDouble(int castle) => Math.Max(0, TakenAt(castle) + config.data.mine.x2StartTime - totalTime());

    /// <summary>Pays out the waiting gold, times the multiplier, and empties the mine.</summary>
    public void Take(int castle, int multiplier)
    {
        shopping.AddMoney(Waiting(castle).Mined * multiplier);
        // Not 0, which means "never".
        battles.CastleTakeMoneyTimes[castle] = Math.Max(1, totalTime());
        upgrades.Save();
    }

    /// <summary>The capacity in gold, or the time to fill in seconds.</summary>
    public double Value(int castle, UpgradeType upgrade) => Steps(castle, upgrade) switch
    {
        0 => upgrade == UpgradeType.GoldMineCapacity ? Mine(castle).initCapacity : Mine(castle).initSecondToFill,
        var steps => Sold(castle, upgrade)[steps - 1].value,
    };

    /// <summary>The next step on sale; null after the last one.</summary>
    public MineUpgradeBase? Next(int castle, UpgradeType upgrade)
    {
        var sold = Sold(castle, upgrade);
        var bought = Steps(castle, upgrade);
        return bought < sold.Length ? sold[bought] : null;
    }

    /// <summary>Whether the player has reached the castle's wave that unlocks this step.</summary>
    public bool IsReached(int castle, MineUpgradeBase step) => battles.HasReached(step.unlockWave, castle);

    public bool CanBuy(int castle, UpgradeType upgrade) =>
        Next(castle, upgrade) is { } step && IsReached(castle, step) && shopping.IsEnoughMoney(step.goldPrice);

    /// <returns>Whether the next step was bought. If not, nothing has changed.</returns>
    public bool Buy(int castle, UpgradeType upgrade)
    {
        if (!CanBuy(castle, upgrade))
            return false;
        shopping.SpendMoney(Next(castle, upgrade)!.goldPrice);
        upgrades.State.GetStorageByKey(castle).Raise(upgrade);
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
