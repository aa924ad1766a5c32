namespace Tarrowind.Bulwarth.Tests.Playing;

/// <summary>How a battle went, and what the player brought to it.</summary>
/// <param name="Wall">The fraction of the wall's health that was left.</param>
/// <param name="Gold">The player's gold when the result is shown.</param>
/// <param name="Upgrades">Levels of the upgrades in <see cref="told"/>, in that order.</param>
public sealed record Course(int Wave, bool IsWon, float Wall, double Seconds, double Gold, string Upgrades)
{
    private static readonly UpgradeType[] told =
    [
        UpgradeType.Archer, UpgradeType.Thrower, UpgradeType.Magician, UpgradeType.Wall,
        UpgradeType.ArcherProbabilityCriticalHitLvl, UpgradeType.AddUnitsDmg, UpgradeType.Production, UpgradeType.TowerHeal,
    ];

    /// <param name="battle">A decided battle whose bonus isn't paid yet.</param>
    public static Course Of(BattleSession battle)
    {
        var isWon = battle.State.battleWon.Value;
        Filter walls = battle.World.Filter<Wall>();
        var wall = battle.World.Get<Health>(walls.First);
        var bought = battle.Player.Upgrades.State.GetStorageByKey(battle.Save.Castle);
        return new Course(
            // The level is the number of waves won. After a victory, it already includes this wave.
            battle.Save.Level + (isWon ? 0 : 1), isWon, wall.currentAmount / wall.startAmount, battle.World.BattleTime,
            battle.Shopping.State.Money, string.Join(' ', told.Select(bought.GetLevelByType)));
    }
}
