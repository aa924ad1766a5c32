using Tarrowind.GameCore.Features.Analytics;

namespace Tarrowind.GameCore.Services;

/// <summary>Reports to analytics if the device is an emulator, and what gave it away. It changes nothing in the game.</summary>
public sealed class EmulatorFeature(PlatformServices platform) : Feature(FeatureDependencyType.Emulator, "Emulator Feature")
{
    public override IReadOnlyList<FeatureDependencyType> DependencyMask { get; } =
    [
        FeatureDependencyType.Alerts, FeatureDependencyType.Analytics, FeatureDependencyType.CoreDefaults,
        FeatureDependencyType.Localization,
    ];

    protected override Task<Reply<Null>> Prepare(FeaturesInitOptions initOptions, IFeatureStorage featureStorage)
    {
        if (platform.Device.EmulatorSigns is { Count: > 0 } signs && featureStorage.Analytics() is { } analytics)
            featureStorage.CoreDefaults().OnGameConnectedToCore += () => analytics.ReportDetectedEmulatorProperties(signs);
        return Ready;
    }
}
