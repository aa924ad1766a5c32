namespace Tarrowind.GameCore;

/// <summary>The entry point of the framework: it holds all features and starts them.</summary>
public sealed class KRGC
{
    private const string kLogTag = "KRGC";

    private static readonly FeatureStorage noFeatures = new([]);

    // One for each thread: a game runs on a single thread, and tests run several games at a time.
    [ThreadStatic]
    private static KRGC? instance;

    private readonly GCBehaviour behaviour;
    private readonly FeatureStorage features;

    private KRGC(GCBehaviour behaviour)
    {
        this.behaviour = behaviour;
        features = behaviour.BuildFeatures();
    }

    /// <summary>Empty until there is a <see cref="GCBehaviour"/>.</summary>
    public static IFeatureStorage Features => Existing?.features ?? noFeatures;

    public static IAppEvents? AppEvents => Existing?.behaviour;

    public static ApplicationSettings? AppSettings => Existing?.behaviour.Config.ApplicationSettings;

    private static KRGC? Existing
    {
        get
        {
            if (instance == null)
                Logger.Warning(kLogTag, "Add 'GCBehaviour' component to your root Scene.");
            return instance;
        }
    }

    /// <summary>Builds all features without starting them. Does nothing if the game already has a framework.</summary>
    public static void InternalInit(GCBehaviour behaviour)
    {
        if (instance?.behaviour is not { IsGone: false } root || root.Stage != behaviour.Stage)
            instance = new KRGC(behaviour);
    }

    /// <summary>
    /// Starts all features. If one fails, the player is told and can retry until it works. Never completes without a
    /// <see cref="GCBehaviour"/>.
    /// </summary>
    public static Task Initialize(FeaturesInitOptions initOptions) =>
        Existing is { } core ? core.Start(initOptions) : new TaskCompletionSource().Task;

    public static void Quit() => Existing?.behaviour.Stage.Application.Quit();

    public static void Dispose() => instance = null;

    private async Task Start(FeaturesInitOptions initOptions)
    {
        var alerts = features.Alerts();
        // The alerts feature would set this when it starts, too late to show earlier failures.
        alerts.Root = initOptions.AlertsRoot;
        while (await TryToStart(initOptions) is { Failure: { } failure })
        {
            var (code, message) = failure;
            Logger.Exception($"ErrorAlert. KRGC. Error in IntializyAsync. code:{code} message:{message}");
            var retry = alerts.AskForRetry(failure.Advice, failure.Advice == null ? code : 0);
            initOptions.OnError.SafeInvoke(code, message);
            await retry;
        }
    }

    private async Task<Reply<Null>> TryToStart(FeaturesInitOptions initOptions)
    {
        var cache = await Replies.Caught(behaviour.LoadCache);
        return cache.Succeeded ? await features.Initialize(initOptions, behaviour) : cache;
    }
}
