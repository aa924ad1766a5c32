namespace Tarrowind.Bulwarth.World.Upgrading;

/// <summary>Decides whether the player is reminded of affordable upgrades on the way into battle. It is not saved.</summary>
/// <param name="totalTime">Seconds lived since the first launch.</param>
public sealed class UpgradeAlertBeforeIntoBattleController(Func<long> totalTime)
{
    private const long RestSeconds = 300;

    private long restsUntil = long.MinValue;

    /// <param name="availableUpgradesCount">How many upgrades of all buildings the player could pay now.</param>
    public bool BoolShowAlertUpgrades(int availableUpgradesCount) => availableUpgradesCount >= 1 && totalTime() >= restsUntil;

    /// <summary>The reminder has just been shown.</summary>
    public void UpdateTimerAlertUpgrades() => restsUntil = totalTime() + RestSeconds;
}
