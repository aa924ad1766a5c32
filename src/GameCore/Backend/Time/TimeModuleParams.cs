namespace Tarrowind.GameCore.Backend;

/// <summary>The rules of the trusted clock. All times are seconds.</summary>
public sealed record TimeModuleParams
{
    public string Url { get; init; } = "/time/api/gettime";

    /// <summary>The query parameter that carries the random value.</summary>
    public string SaltKey { get; init; } = "rand_key";

    /// <summary>A shorter pause keeps the confirmed time.</summary>
    public long MaxOfflinePauseTime { get; init; } = 120;

    /// <summary>After so long without a confirmed time the game does not start; 0 for no limit.</summary>
    public long MaxOfflineTime { get; init; } = 2 * DateUtils.SecondsInDay;

    /// <summary>The game is played and saved although the time server fails.</summary>
    public bool WorkWithoutInternet { get; init; } = true;

    /// <summary>Added to every time that the server tells.</summary>
    public long ServerTimeDelay { get; init; } = 10;
}
