namespace Tarrowind.GameCore.Adapters.Perks;

/// <summary>A perk of the game that clans can buy.</summary>
/// <param name="IconTemplate">Creates its icon; null for the usual one.</param>
/// <param name="BlockedIconText">Shown in place of the bonus until the perk is available; null to show the bonus.</param>
public sealed record PerkData(
    long Id, IClanPerkLevelDataProvider LevelDataProvider,
    string Description, Func<Widget>? IconTemplate, string? BlockedIconText);

public interface IClanPerkLevelDataProvider
{
    /// <summary>Perk points needed from the level below.</summary>
    double GetLevelUpPrice(int targetLevel);

    /// <summary>The level's bonus, as shown to players.</summary>
    string GetLevelBonus(int level);

    long GetTotalPointsToLevel(int targetLevel);
}
