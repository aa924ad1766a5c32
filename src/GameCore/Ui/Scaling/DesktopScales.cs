using Tarrowind.Engine.Hosting;

namespace Tarrowind.Vavodazev.Scaling;

/// <summary>The resolution of pictures on a desktop: that of the window, if the machine has the memory for it.</summary>
public static class DesktopScales
{
    /// <summary>With no more memory than this, the system and a browser leave no room for the largest pictures.</summary>
    private const int SmallMachineMB = 4096;

    public static IScaleSelector Selector { get; } = new MemoryBasedSelector(
        SmallMachineMB,
        new DpiBasedScaleSelector(new ConstantScaleSelector(Scale.x3), AsFineAs(Scale.x2)),
        new DpiBasedScaleSelector(
            new ConstantScaleSelector(Scale.x5), AsFineAs(Scale.x2), AsFineAs(Scale.x3), AsFineAs(Scale.x4)));

    private static ScalingRule AsFineAs(Scale scale) => new(Rule.LessOrEqual, (float)scale, scale);
}
