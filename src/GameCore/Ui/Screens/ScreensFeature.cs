namespace Tarrowind.GameCore.Ui.Screens;

/// <summary>The framework's own screens, such as the settings, in front of every scene.</summary>
public sealed class ScreensFeature() : Feature(FeatureDependencyType.Screens, "Screens Feature")
{
    /// <summary>None before the feature has started.</summary>
    public ICoreScreensSystem? CoreScreensSystem { get; private set; }

    protected override Task<Reply<Null>> Prepare(FeaturesInitOptions initOptions, IFeatureStorage featureStorage)
    {
        CoreScreensSystem = new ScreensController(initOptions.ScreensRoot!);
        return Ready;
    }
}

public static class ScreensFeatureExtensions
{
    /// <summary>None when it is switched off.</summary>
    public static ScreensFeature? Screens(this IFeatureStorage storage) => storage.GetFeature<ScreensFeature>();
}
