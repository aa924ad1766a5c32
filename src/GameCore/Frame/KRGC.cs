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

    /// <summary>Starts all features. Whatever fails is told to the player, who may try again until it works.</summary>
    public static void Initialize(FeaturesInitOptions initOptions, Block? onInitComplete)
    {
        if (Existing is { } core)
            core.behaviour.Start(core.Start(initOptions, onInitComplete));
    }

    public static void Quit() => Existing?.behaviour.Stage.Application.Quit();

    public static void Dispose() => instance = null;

    private IEnumerable<Wait?> Start(FeaturesInitOptions initOptions, Block? onInitComplete)
    {
        // The alerts feature itself starts too late to tell what fails before it.
        features.Alerts().Root = initOptions.AlertsRoot;

        behaviour.LoadCache();
        yield return Wait.Until(() => behaviour.IsAllCacheProcessed);
        if (behaviour.TakeErrors() is { } errors)
            Fail(-1, errors);
        else
            features.Initialize(initOptions, onInitComplete, Fail, behaviour);

        void Fail(long code, string? message)
        {
            Logger.Exception($"ErrorAlert. KRGC. Error in IntializyAsync. code:{code} message:{message}");
            features.Alerts().AddAlert(ErrorAlert.AtStart(() => Initialize(initOptions, onInitComplete), code));
            initOptions.OnError.SafeInvoke(code, message);
        }
    }
}
