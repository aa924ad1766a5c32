namespace Tarrowind.Balance;

/// <summary>What a player does between battles. No player spends real money.</summary>
/// <param name="BattlesPerDay">After this many battles, the player stops until the next day.</param>
public sealed record Habits(string Name, bool WatchesAds, int BattlesPerDay)
{
    /// <summary>Finds a full mine each day, and watches the advertisement for each bonus.</summary>
    public static readonly Habits Daily = new("daily", WatchesAds: true, BattlesPerDay: 5);

    /// <summary>Earns the least: watches no ads, and plays without breaks, so the gold mine hardly fills.</summary>
    public static readonly Habits Frugal = new("no ads, one sitting", WatchesAds: false, BattlesPerDay: int.MaxValue);

    /// <summary>Wins three more waves in the old castle after the next castle has opened.</summary>
    public static readonly Habits Lingering = Daily with { Name = "lingering", VictoriesInOldCastle = 3 };

    /// <summary>Number of waves that the player wins in the old castle after the next castle has opened.</summary>
    public int VictoriesInOldCastle { get; private init; }

    /// <summary>Whether the player upgrades the gold mine, which pays off only if it has time to fill.</summary>
    public bool ImprovesMine => BattlesPerDay < int.MaxValue;
}
