namespace Tarrowind.Bulwarth.Configuration;

/// <summary>Settings for the player's lives.</summary>
public sealed class HeartBase(ConfigNode json)
{
    public readonly int heartsCount = json["hearts_count"].Int();

    /// <summary>Seconds until a lost life is restored.</summary>
    public readonly long timeToRepairHeart = json["repair_heart_time"].Long();

    /// <summary>The price in crystals of a life for a player who has none left.</summary>
    public readonly double crystalHeartlessStart = json["crystal_heartless_start"].Double();

    /// <summary>How many lives advertisements can give before a wait of <see cref="adsWatchCooldown"/> seconds.</summary>
    public readonly int adsWatchCount = json["ads_watch_count"].Int();

    public readonly long adsWatchCooldown = json["ads_watch_repair_time"].Long();
    public readonly int extraHeartsSubs = json["extra_hearts_subs"].Int();
}
