namespace Tarrowind.GameCore.Backend;

/// <summary>The rules of the trusted clock. All times are seconds.</summary>
public sealed record TimeModuleParams
{
    public string Url { get; init; } = "/time/api/gettime";

    /// <summary>The query parameter that carries the random value.</summary>
    public string SaltKey { get; init; } = "rand_key";

    /// <summary>Pauses shorter than this keep the confirmed time.</summary>
    public long MaxOfflinePauseTime { get; init; } = 120;

    /// <summary>How long the game still starts without a confirmed time; 0 for no limit. Ignored without a server.</summary>
    public long MaxOfflineTime { get; init; } = 2 * DateUtils.SecondsInDay;

    /// <summary>The game can be played and saved even if the time server fails.</summary>
    public bool WorkWithoutInternet { get; init; } = true;

    /// <summary>Added to every time that the server reports.</summary>
    public long ServerTimeDelay { get; init; } = 10;
}
