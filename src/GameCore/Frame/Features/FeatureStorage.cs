namespace Tarrowind.GameCore.Features;

/// <summary>Holds the features and starts them, each as soon as the ones it depends on have started.</summary>
/// <param name="built">The features in their fixed order, with null for each one that is switched off.</param>
public sealed class FeatureStorage(IEnumerable<Feature?> built) : IFeatureStorage
{
    private readonly Feature[] features = [.. built.OfType<Feature>()];
    private bool hasFailed;
    private Phrase? advice;

    public IEnumerable<Feature> AllFeatures => features;

    public T? GetFeature<T>() where T : Feature => (T?)Array.Find(features, static feature => feature is T);

    /// <summary>
    /// Starts all features. May be called again after a failure: it restarts what failed and waits for what is still starting.
    /// </summary>
    /// <param name="component">Drives the start-up, frame by frame. If it is destroyed, the start-up never completes.</param>
    /// <returns>Replies when all have started or one fails. The log has the details, the reply only the advice.</returns>
    public async Task<Reply<Null>> Initialize(FeaturesInitOptions initOptions, Component component)
    {
        hasFailed = FeatureDependencyChecker.CheckCyclicDependencies(features);
        advice = null;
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
        hasFailed = true;
        advice = advice ?? failure.Advice;
    }
}
