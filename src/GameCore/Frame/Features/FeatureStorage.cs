namespace Tarrowind.GameCore.Features;

/// <summary>Keeps the features and starts them, each as soon as those that it needs have started.</summary>
/// <param name="built">In their fixed order. Null stands for one that is switched off.</param>
public sealed class FeatureStorage(IEnumerable<Feature?> built) : IFeatureStorage
{
    private readonly Feature[] features = [.. built.OfType<Feature>()];
    private bool hasFailed;
    private Phrase? advice;

    public IEnumerable<Feature> AllFeatures => features;

    public T? GetFeature<T>() where T : Feature => (T?)Array.Find(features, static feature => feature is T);

    /// <summary>
    /// After a failure it may be called again: what has started by then stays, what is still starting is waited for, and what
    /// failed is started again.
    /// </summary>
    /// <param name="component">Its frames drive the start, which ends with it.</param>
    /// <returns>Once all features have started, or one has failed. The log has the details, the reply only the advice.</returns>
    public async Task<Reply<Null>> Initialize(FeaturesInitOptions initOptions, Component component)
    {
        (hasFailed, advice) = (FeatureDependencyChecker.CheckCyclicDependencies(features), null);
        while (!hasFailed && !features.All(static feature => feature.InitState == InitializeState.Initialized))
        {
            foreach (var feature in features)
                if (!hasFailed && feature.InitState == InitializeState.NotInitialized
                    && FeatureDependencyChecker.CheckDependencies(feature.DependencyMask, features))
                    Start(feature, initOptions).Forget();
            await component.NextFrame();
        }

        return hasFailed ? Failure.Unknown with { Advice = advice } : Null.Value;
    }

    private async Task Start(Feature feature, FeaturesInitOptions initOptions)
    {
        if (await feature.Initialize(initOptions, this) is not { Failure: { } failure })
            return;
        Logger.Exception($"Error init feature. Name: {feature.Name}. code:{failure.Code} message:{failure.Message}");
        (hasFailed, advice) = (true, advice ?? failure.Advice);
    }
}
