namespace Tarrowind.Bulwarth.World.Upgrading;

/// <summary>Decides whether to remind the player of affordable upgrades before a battle. Not saved.</summary>
/// <param name="totalTime">Seconds since the first launch, by the trusted clock.</param>
public sealed class UpgradeAlertBeforeIntoBattleController(Func<long> totalTime)
{
    private const long RestSeconds = 300;

    private long restsUntil = long.MinValue;

    /// <param name="availableUpgradesCount">The number of upgrades, in all buildings, that the player can afford now.</param>
    public bool BoolShowAlertUpgrades(int availableUpgradesCount) => availableUpgradesCount >= 1 && totalTime() >= restsUntil;

    /// <summary>Call when the reminder was shown.</summary>
    public void UpdateTimerAlertUpgrades() => restsUntil = totalTime() + RestSeconds;
}
