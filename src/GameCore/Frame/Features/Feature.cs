namespace Tarrowind.GameCore.Features;

public enum InitializeState
{
    NotInitialized = 0,
    Initializing = 1,
    Initialized = 2,
}

/// <summary>
/// A service of the framework. It starts as soon as the features in its <see cref="DependencyMask"/> have started, and says so
/// through callbacks.
/// </summary>
public abstract class Feature(FeatureDependencyType featureDependencyType, string name)
{
    public event Block? FeatureInitialized;

    /// <summary>Also the tag of its lines in the log.</summary>
    public string Name { get; } = name;

    public FeatureDependencyType FeatureDependencyType { get; } = featureDependencyType;

    public InitializeState InitState { get; private set; }

    /// <summary>The features that must have started before; a feature that was not built does not hold anybody up.</summary>
    public virtual IReadOnlyList<FeatureDependencyType>? DependencyMask => null;

    /// <summary>Starts it unless it is starting or has started already.</summary>
    public void Initialize(FeaturesInitOptions initOptions, IFeatureStorage featureStorage, Block? onSuccess, FailBlock? onFail)
    {
        if (InitState == InitializeState.Initialized)
            onSuccess.SafeInvoke();
        if (InitState != InitializeState.NotInitialized)
            return;
        InitState = InitializeState.Initializing;
        InitProcess(initOptions, featureStorage, onSuccess, onFail);
    }

    /// <summary>
    /// Does the work. On success it calls <see cref="Initialized"/>, then <paramref name="onSuccess"/>; on failure
    /// <see cref="NotInitialized"/> when it may be tried again, then <paramref name="onFail"/>. A feature that has to
    /// wait for something overrides <see cref="Prepare"/> instead.
    /// </summary>
    protected virtual void InitProcess(
        FeaturesInitOptions initOptions, IFeatureStorage featureStorage, Block? onSuccess, FailBlock? onFail) =>
        Prepare(initOptions, featureStorage).Report(
            () =>
            {
                Initialized();
                onSuccess.SafeInvoke();
            },
            (code, message) =>
            {
                NotInitialized();
                onFail.SafeInvoke(code, message);
            });

    /// <summary>The start as a task. A failure or an exception stops the start-up with an alert, whose retry comes here again.</summary>
    protected virtual Task<Reply<Null>> Prepare(FeaturesInitOptions initOptions, IFeatureStorage featureStorage) =>
        Task.FromResult<Reply<Null>>(Null.Value);

    protected void Initialized() => Leave(InitializeState.Initialized, "Initialized");

    protected internal void NotInitialized() => Leave(InitializeState.NotInitialized, "Not initialized");

    private void Leave(InitializeState state, string message)
    {
        if (InitState != InitializeState.Initializing)
            return;
        InitState = state;
        Logger.Log(Name, message);
        if (state == InitializeState.Initialized)
            FeatureInitialized.SafeInvoke();
    }
}
