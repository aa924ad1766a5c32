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
}
