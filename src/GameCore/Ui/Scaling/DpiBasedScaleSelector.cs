using Tarrowind.Engine.Hosting;

namespace Tarrowind.Vavodazev.Scaling;

/// <summary>Chooses by the size of the window: the first rule that applies decides.</summary>
/// <param name="reserveSelector">Decides if no rule applies.</param>
public sealed class DpiBasedScaleSelector(IScaleSelector reserveSelector, params ScalingRule[] rules) : IScaleSelector
{
    private static readonly Vector2 referenceResolution = new(DeviceScreen.UnitsWide, DeviceScreen.UnitsHigh);

    public Scale DetectScale(Device device, Vector2 window)
    {
        // The whole screen is fitted into the window, which may be wider or higher.
        var pixels = window / referenceResolution;
        var dpi = MathF.Min(pixels.X, pixels.Y);
        foreach (var rule in rules)
            if (rule.Check(dpi))
                return rule.Scale;
        return reserveSelector.DetectScale(device, window);
    }
}

/// <param name="DpiValue">Pixels per unit of the screen.</param>
public readonly record struct ScalingRule(Rule Rule, float DpiValue, Scale Scale)
{
    public bool Check(float dpi) => Rule.HasFlag(Rule.Less) && dpi < DpiValue
        || Rule.HasFlag(Rule.Great) && dpi > DpiValue
        || Rule.HasFlag(Rule.Equal) && dpi == DpiValue;
}

[Flags]
public enum Rule
{
    Less = 1,
    Great = 2,
    Equal = 4,
    LessOrEqual = Less | Equal,
    GreatOrEqual = Great | Equal,
}
