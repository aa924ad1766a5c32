namespace Tarrowind.Bulwarth.Battle.Model.Systems.Utilities;

public enum PatienceColor
{
    Green,
    Yellow,
    Red,
}

/// <summary>What is left of a limited time: its current colour, and the fraction left of that colour's time.</summary>
public readonly record struct Patience(PatienceColor Color, float Part)
{
    /// <param name="left">The fraction of the whole time that is left.</param>
    public static Patience Of(float left, in EfficiencyLimits limits) =>
        left > limits.upperBound ? new(PatienceColor.Green, (left - limits.upperBound) / (1 - limits.upperBound))
        : left > limits.lowerBound
            ? new(PatienceColor.Yellow, (left - limits.lowerBound) / (limits.upperBound - limits.lowerBound))
        : new(PatienceColor.Red, left / limits.lowerBound);
}
