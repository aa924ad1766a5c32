namespace Tarrowind.GameCore.Adapters.Perks;

/// <summary>A perk that clans can buy for the game.</summary>
/// <param name="IconTemplate">Makes its icon; null for the usual one.</param>
/// <param name="BlockedIconText">Stands on the icon until the clan has the perk.</param>
public sealed record PerkData(
    long Id, IClanPerkLevelDataProvider LevelDataProvider,
    string Description, Func<Widget>? IconTemplate, string? BlockedIconText);

public interface IClanPerkLevelDataProvider
{
    /// <summary>Perk points from the level below.</summary>
    double GetLevelUpPrice(int targetLevel);

    /// <summary>What the level brings, to be shown.</summary>
    string GetLevelBonus(int level);

    long GetTotalPointsToLevel(int targetLevel);
}
