using Tarrowind.Engine.Hosting;
using Tarrowind.GameCore.Features.Vorn;

namespace Tarrowind.GameCore.Features.AppUpdate;

public sealed record AppUpdateFeatureConfig : FeatureConfig
{
    /// <summary>Starts installing a required update without waiting for the player.</summary>
    public bool AutoStartUpdate { get; init; }
}

/// <summary>Blocks the start-up for good when the backend requires an update and one is available.</summary>
public sealed class AppUpdateFeature(AppUpdateFeatureConfig config, Stage stage)
    : Feature(FeatureDependencyType.AppUpdate, "AppUpdate Feature")
{
    private const float CheckSeconds = 10;

    public override IReadOnlyList<FeatureDependencyType> DependencyMask { get; } =
        [FeatureDependencyType.Alerts, FeatureDependencyType.Vorn];

    protected override async Task<Reply<Null>> Prepare(FeaturesInitOptions initOptions, IFeatureStorage featureStorage)
    {
        if (featureStorage.Vorn() is not { NeedForceUpdate: true })
            return Null.Value;
        Logger.Log(nameof(AppUpdateFeature), "Checking for updates");
        var check = await stage.Within(CheckSeconds, stage.Platform.AppUpdates.Check);
        if (!check.Succeeded)
            Logger.Log(nameof(AppUpdateFeature), "Failed to check app update");
        if (!check.Value)
            return Null.Value;

        featureStorage.Alerts().AddAlert(AppUpdateAlert.Instance);
        if (config.AutoStartUpdate && await Replies.Caught(stage.Platform.AppUpdates.Install) is { Failure: { } failure })
            Logger.Log(Name, $"Failed to update app: {failure.Code}, {failure.Message}");
        // Never replies: the start-up stops here, behind the alert.
        return await new TaskCompletionSource<Reply<Null>>().Task;
    }
}
