namespace Tarrowind.GameCore.Features.Vorn;

/// <summary>What the backend has decided about this game. As long as nobody asks it, that is what came with the game.</summary>
public sealed class VornFeature() : Feature(FeatureDependencyType.Vorn, "Vorn Feature")
{
    /// <summary>The players may be asked how they like the game.</summary>
    public bool RatingEnabled { get; init; } = true;

    /// <summary>Unix time. Ratings from before then no longer count.</summary>
    public long DayXTimestamp { get; init; }

    protected override void InitProcess(
        FeaturesInitOptions initOptions, IFeatureStorage featureStorage, Block? onSuccess, FailBlock? onFail)
    {
        Initialized();
        onSuccess.SafeInvoke();
    }
}

public static class VornFeatureExtensions
{
    /// <summary>None when it is switched off.</summary>
    public static VornFeature? Vorn(this IFeatureStorage storage) => storage.GetFeature<VornFeature>();
}
