namespace Tarrowind.Bulwarth.World.Lives;

/// <summary>The player's hearts. Times are seconds lived since the first launch.</summary>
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

    /// <summary>When an ad was last watched for a heart, and how many were since the player last had to wait.</summary>
    public long AdWatchTime { get; set; }

    public int AdsWatchCount { get; set; }

    public int MaxHearts { get; set; }

    /// <summary>Seconds that a heart takes to grow again.</summary>
    public long HeartsCooldown { get; set; }

    /// <summary>Until then battles cost no heart.</summary>
    public long ImmortalEndsTime { get; set; }

    /// <summary>Since the player last came to the city.</summary>
    public int LosedLivesCount { get; set; }
}
