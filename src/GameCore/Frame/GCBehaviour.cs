using Tarrowind.Vavodazev;

namespace Tarrowind.GameCore;

/// <summary>The framework's root on the stage. It outlives all scenes.</summary>
/// <param name="build">Creates the features, which get the application's events and the stage from this component.</param>
/// <param name="waitingCache">Caches to load before the features start.</param>
public sealed class GCBehaviour(
    GCConfig config, Func<GCConfig, GCBehaviour, FeatureStorage> build, params ResourceCache[] waitingCache)
    : Component, IAppEvents
{
    private readonly Dictionary<(object Listener, Type Event), IDisposable> listening = [];
    private Task? server;

    public GCConfig Config => config;

    /// <summary>Starts the game's own server, if it has one. The features wait for it.</summary>
    public Func<Task>? OwnServer { get; init; }

    public bool AddAppPauseListener(IAppPauseListener? listener) =>
        Add(listener, added => Stage.Application.Listen(added.Priority, paused: added.OnAppPaused));

    public bool RemoveAppPauseListener(IAppPauseListener? listener) => Remove(listener);

    public bool AddAppResumeListener(IAppResumeListener? listener) =>
        Add(listener, added => Stage.Application.Listen(added.Priority, resumed: added.OnAppResumed));

    public bool RemoveAppResumeListener(IAppResumeListener? listener) => Remove(listener);

    public bool AddAppQuitListener(IAppQuitListener? listener) =>
        Add(listener, added => Stage.Application.Listen(added.Priority, quitting: added.OnAppQuit));

    public bool RemoveAppQuitListener(IAppQuitListener? listener) => Remove(listener);

    internal FeatureStorage BuildFeatures() => build(config, this);

    internal async Task<Reply<Null>> LoadCache()
    {
        // A running server is kept when something else fails and the player tries again.
        if (server is null or { IsFaulted: true })
            server = OwnServer?.Invoke() ?? Task.CompletedTask;
        await Task.WhenAll([server, .. waitingCache.Select(static cache => cache.Initialize())]);
        var failed = waitingCache.Where(static cache => !cache.Initialized).ToList();
        return failed.Count > 0
            ? new Failure(-1, string.Concat(failed.Select(static cache => cache.ErrorMessage + "\n")))
            {
                Advice = Texts.KrgcInitErrorFiles,
            }
            : Null.Value;
    }

    protected override void OnCreated() => KRGC.InternalInit(this);

    private bool Add<T>(T? listener, Func<T, IDisposable> listen) where T : class
    {
        if (listener == null || listening.ContainsKey((listener, typeof(T))))
            return false;
        listening[(listener, typeof(T))] = listen(listener);
        return true;
    }

    private bool Remove<T>(T? listener) where T : class
    {
        if (listener == null || !listening.Remove((listener, typeof(T)), out var subscription))
            return false;
        subscription.Dispose();
        return true;
    }
}
