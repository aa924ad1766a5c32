namespace Tarrowind.GameCore.Ui.Screens;

public sealed record ScreensFeatureConfig : FeatureConfig
{
    /// <summary>The game's own pages, for <see cref="ICoreScreensSystem.OpenCustomFragment"/>.</summary>
    public ExternalFragments? ExternalFragments { get; init; }
}

/// <summary>The framework's own screens, such as the settings, in front of every scene.</summary>
public sealed class ScreensFeature(ScreensFeatureConfig config) : Feature(FeatureDependencyType.Screens, "Screens Feature")
{
    /// <summary>Null until the feature has started.</summary>
    public ICoreScreensSystem? CoreScreensSystem { get; private set; }

    protected override Task<Reply<Null>> Prepare(FeaturesInitOptions initOptions, IFeatureStorage featureStorage)
    {
        CoreScreensSystem = new ScreensController(initOptions.ScreensRoot!, config.ExternalFragments);
        return Ready;
    }
}

public static class ScreensFeatureExtensions
{
    /// <summary>Null if the feature is switched off.</summary>
    public static ScreensFeature? Screens(this IFeatureStorage storage) => storage.GetFeature<ScreensFeature>();
}
