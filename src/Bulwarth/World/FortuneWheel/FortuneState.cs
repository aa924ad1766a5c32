namespace Tarrowind.Bulwarth.World.FortuneWheel;

public sealed class FortuneState
{
    private PInt freeSpins;

    public int FreeSpins
    {
        get => freeSpins;
        set => freeSpins = value;
    }

    /// <summary>All spins the player has ever made.</summary>
    public int TotalSpins { get; set; }

    /// <summary>Extra spins won since the wheel's screen was opened. The first two make another one less likely.</summary>
    public int RespinsCount { get; set; }

    /// <summary>The result of the last spin.</summary>
    public OutcomeBase? CurrentOutcome { get; set; }

    /// <summary>The last spin is paid for, but its prize has not been given yet.</summary>
    public bool IsRewardPending { get; set; }
}
