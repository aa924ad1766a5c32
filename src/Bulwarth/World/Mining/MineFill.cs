namespace Tarrowind.Bulwarth.World.Mining;

/// <summary>A castle's gold mine at one moment.</summary>
/// <param name="Mined">Gold waiting to be collected; never more than the capacity.</param>
/// <param name="FullAt">When the mine becomes or became full, in seconds since the first launch, by the trusted clock.</param>
public readonly record struct MineFill(double Mined, double Capacity, double SecondsToFill, long FullAt)
{
    public bool IsFull => Mined >= Capacity;

    /// <summary>How full the mine is, from 0 to 1.</summary>
    public float Part => (float)(Mined / Capacity);

    public double GoldPerMinute => Capacity / SecondsToFill * 60;
}
