namespace Tarrowind.Bulwarth.Model.Utils;

/// <summary>Upgrade prices in the player's current castle.</summary>
public sealed class PriceResolver(GameConfiguration config, IBattleSaveState saveState)
{
    /// <summary>Whether there is a step after this level.</summary>
    public bool CanBuyUpgrade(int level, UpgradeType upgrade) => Step(level, upgrade) != null;

    public CurrencyAmount UpgradePrice(int level, UpgradeType upgrade, bool isHard) =>
        (isHard ? Step(level, upgrade)?.crystal : Step(level, upgrade)?.money) ?? CurrencyAmount.zero;

    public int TokenPrice(int level, UpgradeType upgrade) => Step(level, upgrade)?.token ?? 0;

    /// <summary>The number of steps on sale.</summary>
    public int GetMaximalLevel(UpgradeType upgrade) => Steps(upgrade).Length;

    private CurrencyPriceBase? Step(int level, UpgradeType upgrade) => Steps(upgrade).ElementAtOrDefault(level);

    private CurrencyPriceBase[] Steps(UpgradeType upgrade) => config.collections.upgradePrices.GetById((int)upgrade.Leader())
        ?.castles.ElementAtOrDefault(saveState.Castle - 1)?.prices ?? [];
}
