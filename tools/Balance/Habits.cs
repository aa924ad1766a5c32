namespace Tarrowind.Balance;

/// <summary>What a player does between battles. None of them spends real money.</summary>
/// <param name="BattlesPerDay">The game is closed until the next day after this many.</param>
public sealed record Habits(string Name, bool WatchesAds, int BattlesPerDay)
{
    /// <summary>Finds a full mine each day, and watches the advertisement for each bonus.</summary>
    public static readonly Habits Daily = new("daily", WatchesAds: true, BattlesPerDay: 5);

    /// <summary>The poorest way through the game: no advertisement, and hardly time for the mine to fill.</summary>
    public static readonly Habits Frugal = new("no ads, one sitting", WatchesAds: false, BattlesPerDay: int.MaxValue);

    /// <summary>Likes the old castle, and goes to the next one late.</summary>
    public static readonly Habits Lingering = Daily with { Name = "lingering", VictoriesInOldCastle = 3 };

    /// <summary>Victories that the player stays for after the next castle has opened.</summary>
    public int VictoriesInOldCastle { get; private init; }

    /// <summary>A larger or faster mine pays only for a player who lets it fill.</summary>
    public bool ImprovesMine => BattlesPerDay < int.MaxValue;
}
