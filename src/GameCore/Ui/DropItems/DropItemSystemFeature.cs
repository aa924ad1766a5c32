namespace Tarrowind.GameCore.Features.DropItemSystem;

public sealed record DropItemSystemConfiguration : FeatureConfig
{
    /// <summary>How far items spread when they pop out, in units.</summary>
    public float SeparationRadius { get; init; } = 50;

    /// <summary>How fast items sink while they hover, in units per second.</summary>
    public float MinPauseMoveSpeed { get; init; } = 10;

    public float MaxPauseMoveSpeed { get; init; } = 15;
}

/// <summary>Shows won items flying to their counters.</summary>
public sealed class DropItemSystemFeature(DropItemSystemConfiguration config)
    : Feature(FeatureDependencyType.DropItemSystem, "DropItemSystem Feature")
{
    /// <summary>Accepts receivers at any time. Until the feature has started, no items fly.</summary>
    public DropItemSystem System { get; } = new(config);

    protected override Task<Reply<Null>> Prepare(FeaturesInitOptions initOptions, IFeatureStorage featureStorage)
    {
        initOptions.DropItemSystemsRoot?.Add(System);
        return Ready;
    }
}

public static class DropItemSystemFeatureExtensions
{
    public static DropItemSystem? DropItemSystem(this IFeatureStorage storage) =>
        storage.GetFeature<DropItemSystemFeature>()?.System;
}
