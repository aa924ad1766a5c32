namespace Tarrowind.GameCore.Features;

public enum InitializeState
{
    NotInitialized = 0,
    Initializing = 1,
    Initialized = 2,
}

/// <summary>A service of the framework. It starts once the features in its <see cref="DependencyMask"/> have started.</summary>
public abstract class Feature(FeatureDependencyType featureDependencyType, string name)
{
    private Task<Reply<Null>> start = Ready;

    public event Block? FeatureInitialized;

    /// <summary>Also the feature's tag in the log.</summary>
    public string Name { get; } = name;

    public FeatureDependencyType FeatureDependencyType { get; } = featureDependencyType;

    public InitializeState InitState { get; private set; }

    /// <summary>The features that must have started before this one. Those that weren't built aren't waited for.</summary>
    public virtual IReadOnlyList<FeatureDependencyType>? DependencyMask => null;

    /// <summary>What <see cref="Prepare"/> returns if it has nothing to wait for.</summary>
    protected static Task<Reply<Null>> Ready { get; } = Task.FromResult<Reply<Null>>(Null.Value);

    /// <summary>Starts the feature. If it is starting or has started already, returns that start's reply.</summary>
    public Task<Reply<Null>> Initialize(FeaturesInitOptions initOptions, IFeatureStorage featureStorage) =>
        InitState == InitializeState.NotInitialized ? start = InitProcess(initOptions, featureStorage) : start;

    /// <summary>
    /// Override this to start the feature. If it fails or throws, an alert stops the start-up. The alert's button calls this
    /// method again.
    /// </summary>
    protected virtual Task<Reply<Null>> Prepare(FeaturesInitOptions initOptions, IFeatureStorage featureStorage) => Ready;

    private async Task<Reply<Null>> InitProcess(FeaturesInitOptions initOptions, IFeatureStorage featureStorage)
    {
        InitState = InitializeState.Initializing;
        var reply = await Replies.Caught(() => Prepare(initOptions, featureStorage));
        InitState = reply.Succeeded ? InitializeState.Initialized : InitializeState.NotInitialized;
        Logger.Log(Name, reply.Succeeded ? "Initialized" : "Not initialized");
        if (reply.Succeeded)
            FeatureInitialized.SafeInvoke();
        return reply;
    }
}
