namespace Tarrowind.Bulwarth.World.Lives;

/// <summary>The player's hearts. Times are in seconds since the first launch, by the trusted clock.</summary>
public sealed class LivesState
{
    private PInt hearts = -1;
    private PLong nextHeartAvailTime;

    /// <summary>-1 until the player first comes to the city.</summary>
    public int Hearts
    {
        get => hearts;
        set => hearts = value;
    }

    public long NextHeartAvailTime
    {
        get => nextHeartAvailTime;
        set => nextHeartAvailTime = value;
    }

    /// <summary>When an ad was last watched for a heart.</summary>
    public long AdWatchTime { get; set; }

    /// <summary>Ads watched for hearts. Returns to 0 some time after the last ad.</summary>
    public int AdsWatchCount { get; set; }

    public int MaxHearts { get; set; }

    /// <summary>Seconds until a lost heart is restored.</summary>
    public long HeartsCooldown { get; set; }

    /// <summary>Until this time, battles cost no hearts.</summary>
    public long ImmortalEndsTime { get; set; }

    /// <summary>Hearts lost since the player last entered the city.</summary>
    public int LosedLivesCount { get; set; }
}
