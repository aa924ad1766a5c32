namespace Tarrowind.GameCore.Features;

/// <summary>Keeps the features and starts them, each as soon as those that it needs have started.</summary>
/// <param name="built">In their fixed order. Null stands for one that is switched off.</param>
public sealed class FeatureStorage(IEnumerable<Feature?> built) : IFeatureStorage
{
    private readonly Feature[] features = [.. built.OfType<Feature>()];
    private InitializeState initState;
    private bool hasFailed;

    public IEnumerable<Feature> AllFeatures => features;

    public T? GetFeature<T>() where T : Feature => (T?)Array.Find(features, static feature => feature is T);

    /// <summary>
    /// Does nothing while it is starting or when it has started. After a failure it may be called again: what has started
    /// by then stays, what is still starting is waited for, and what failed is started again.
    /// </summary>
    /// <param name="onSuccess">All features have started.</param>
    /// <param name="onFail">Called once for each attempt, with -1 and no message: the log has the details.</param>
    /// <param name="component">Its frames drive the start.</param>
    public void Initialize(FeaturesInitOptions initOptions, Block? onSuccess, FailBlock? onFail, Component component)
    {
        if (initState != InitializeState.NotInitialized)
            return;
        initState = InitializeState.Initializing;
        hasFailed = false;
        component.Start(StartAll(initOptions, onSuccess, onFail));
    }

    private IEnumerable<Wait?> StartAll(FeaturesInitOptions initOptions, Block? onSuccess, FailBlock? onFail)
    {
        yield return null;
        hasFailed = FeatureDependencyChecker.CheckCyclicDependencies(features);
        while (!hasFailed && !features.All(static feature => feature.InitState == InitializeState.Initialized))
        {
            foreach (var feature in features)
                if (!hasFailed && FeatureDependencyChecker.CheckDependencies(feature.DependencyMask, features))
                    Start(feature, initOptions);
            yield return null;
        }

        initState = hasFailed ? InitializeState.NotInitialized : InitializeState.Initialized;
        if (hasFailed)
            onFail.SafeInvoke();
        else
            onSuccess.SafeInvoke();
    }

    private void Start(Feature feature, FeaturesInitOptions initOptions) =>
        feature.Initialize(initOptions, this, null, (code, message) =>
        {
            Logger.Exception($"Error init feature. Name: {feature.Name}. code:{code} message:{message}");
            hasFailed = true;
        });
}
