namespace Tarrowind.Bulwarth.World.FortuneWheel;

public sealed class FortuneState
{
    private PInt freeSpins;

    public int FreeSpins
    {
        get => freeSpins;
        set => freeSpins = value;
    }

    /// <summary>All that the player ever made.</summary>
    public int TotalSpins { get; set; }

    /// <summary>Extra spins won since the wheel was opened. Each makes another less likely.</summary>
    public int RespinsCount { get; set; }

    /// <summary>The result of the last spin.</summary>
    public OutcomeBase? CurrentOutcome { get; set; }

    /// <summary>The last spin is paid for, but its prize has not been given yet.</summary>
    public bool IsRewardPending { get; set; }
}
