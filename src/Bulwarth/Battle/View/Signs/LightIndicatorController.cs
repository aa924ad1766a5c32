namespace Tarrowind.Bulwarth.Battle.View.Signs;

/// <summary>The time that is left: a full bar in green, then one in yellow and one in red.</summary>
public sealed class LightIndicatorController : WorkBar
{
    /// <summary>The part of the time below which the bar is yellow.</summary>
    public float UpperBound { get; set; } = 0.66f;

    /// <summary>The part of the time below which the bar is red.</summary>
    public float LowerBound { get; set; } = 0.33f;

    public Band Band { get; private set; }

    /// <summary>The part of the whole time that is left.</summary>
    public float Progress
    {
        set
        {
            (Band, Filling, var from, var to) = value > UpperBound ? (Band.High, Sprites.Battle.Bars.SmallGreen, UpperBound, 1)
                : value > LowerBound ? (Band.Middle, Sprites.Battle.Bars.SmallYellow, LowerBound, UpperBound)
                : (Band.Low, Sprites.Battle.Bars.SmallRed, 0, LowerBound);
            Part = (value - from) / (to - from);
        }
    }
}
