namespace Tarrowind.GameCore.Ui.Screens;

/// <summary>The framework's own screens, such as the settings, in front of every scene.</summary>
public sealed class ScreensFeature() : Feature(FeatureDependencyType.Screens, "Screens Feature")
{
    /// <summary>None before the feature has started.</summary>
    public ICoreScreensSystem? CoreScreensSystem { get; private set; }

    protected override void InitProcess(
        FeaturesInitOptions initOptions, IFeatureStorage featureStorage, Block? onSuccess, FailBlock? onFail)
    {
        CoreScreensSystem = new ScreensController(initOptions.ScreensRoot!);
        Initialized();
        onSuccess.SafeInvoke();
    }
}

public static class ScreensFeatureExtensions
{
    public static ScreensFeature Screens(this IFeatureStorage storage) => storage.GetFeature<ScreensFeature>()!;
}
