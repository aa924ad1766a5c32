namespace Tarrowind.Bulwarth.World.Mining;

/// <summary>A castle's gold mine at one moment.</summary>
/// <param name="Mined">Gold that waits to be taken; never more than the capacity.</param>
/// <param name="FullAt">When the mine is or was full, in seconds lived since the first launch.</param>
public readonly record struct MineFill(double Mined, double Capacity, double SecondsToFill, long FullAt)
{
    public bool IsFull => Mined >= Capacity;

    /// <summary>From 0 to 1.</summary>
    public float Part => (float)(Mined / Capacity);

    public double GoldPerMinute => Capacity / SecondsToFill * 60;
}
