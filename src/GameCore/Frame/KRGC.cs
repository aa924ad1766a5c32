namespace Tarrowind.GameCore;

/// <summary>The entry point of the framework: it holds all features and starts them.</summary>
public sealed class KRGC
{
    private const string kLogTag = "KRGC";

    private static readonly FeatureStorage noFeatures = new([]);

    // A game keeps to one thread, and tests play several games at a time.
    [ThreadStatic]
    private static KRGC? instance;

    private readonly GCBehaviour behaviour;
    private readonly FeatureStorage features;

    private KRGC(GCBehaviour behaviour) => (this.behaviour, features) = (behaviour, behaviour.BuildFeatures());

    /// <summary>None before there is a <see cref="GCBehaviour"/>.</summary>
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

    /// <summary>Builds all features and starts none. One game has one framework, however many roots its scenes bring.</summary>
    public static void InternalInit(GCBehaviour behaviour)
    {
        if (instance?.behaviour is not { IsGone: false } root || root.Stage != behaviour.Stage)
            instance = new KRGC(behaviour);
    }

    /// <summary>
    /// Ends when all features have started. Whatever fails is told to the player, who may try again until it works. Without a
    /// <see cref="GCBehaviour"/> nothing ever starts.
    /// </summary>
    public static Task Initialize(FeaturesInitOptions initOptions) =>
        Existing is { } core ? core.Start(initOptions) : new TaskCompletionSource().Task;

    public static void Quit() => Existing?.behaviour.Stage.Application.Quit();

    public static void Dispose() => instance = null;

    private async Task Start(FeaturesInitOptions initOptions)
    {
        var alerts = features.Alerts();
        // The feature itself starts too late to tell what fails before it.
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
