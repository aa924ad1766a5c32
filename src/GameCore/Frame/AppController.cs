using Tarrowind.GameCore.Features.Localization;

namespace Tarrowind.GameCore;

/// <summary>Brings the application from its first frame into the game.</summary>
public abstract class AppController(CoreCanvasController coreCanvas)
    : Component, IUpdate, IAppRestartController, IAppPauseListener, IAppResumeListener
{
    private IGameAdapter? gameAdapter;
    private SaveFeature? saveFeature;
    private bool isStartInitialized;

    public event Block? OnInitializeComplete;

    /// <summary>Everything has started, and the game has been launched or is about to be.</summary>
    public bool IsInitialized { get; private set; }

    public int Priority => 0;

    /// <summary>Tells the player that the game does not start. The button calls back.</summary>
    public static void ShowErrorAlert(Block callback) => KRGC.Features.Alerts().AddAlert(ErrorAlert.AtStart(callback));

    /// <summary>The way into the game, step by step. Calling it again changes nothing.</summary>
    public async void StartInitialize()
    {
        if (isStartInitialized)
            return;
        isStartInitialized = true;

        await Succeed("the features", (done, _) => KRGC.Initialize(new FeaturesInitOptions
        {
            AlertsRoot = coreCanvas.AlertsRoot,
            ScreensRoot = coreCanvas.ScreensRoot,
            DropItemSystemsRoot = coreCanvas.DropItemSystemsRoot,
            AppRestartController = this,
            OnError = OnErrorInitializeCore,
        }, done));
        var features = KRGC.Features;
        features.Notifications().Inject(coreCanvas.NotificationController);

        await Succeed(nameof(InitGame), GameFullInitialize);
        saveFeature = features.Save();
        saveFeature.PostInit();
        await Succeed("the time offline", (done, _) => features.Chronometer().CheckOffline(done));

        features.BackPress().Enable();
        IsInitialized = true;
        OnInitializeComplete.SafeInvoke();
        KRGC.AppEvents?.AddAppPauseListener(this);
        KRGC.AppEvents?.AddAppResumeListener(this);
        var analytics = features.AllFeatures.OfType<IAnalyticsAdapter>().FirstOrDefault();
        if (gameAdapter != null)
            features.CoreDefaults().ConnectWithGame(gameAdapter, analytics);
        await Succeed(nameof(LaunchGame), (done, _) =>
        {
            LaunchGame();
            done();
        });
    }

    public void TryToRestartGame() => Stage.Application.Restart();

    void IUpdate.Update() => saveFeature?.Tick(Stage.Clock.RealDelta);

    /// <summary>Also before the game ends.</summary>
    void IAppPauseListener.OnAppPaused()
    {
        saveFeature?.Save();
        AppPaused();
    }

    void IAppResumeListener.OnAppResumed() => AppResumed();

    protected override void OnFirstFrame() => StartInitialize();

    /// <summary>Prepares the game and hands over its side of the framework, if it has one. All features have started.</summary>
    protected abstract void InitGame(Block<IGameAdapter?> onSuccess, FailBlock onFail);

    /// <summary>Opens the game's first scene.</summary>
    protected abstract void LaunchGame();

    /// <summary>The features do not start. The player has been told.</summary>
    protected virtual void OnErrorInitializeCore(long code, string? message) { }

    protected virtual void AppPaused() { }

    protected virtual void AppResumed() { }

    private void GameFullInitialize(Block onSuccess, FailBlock onFail)
    {
        var localization = KRGC.Features.Localization();
        localization.ValidateLocalization(KRGC.Features.VornFiles());
        AmountUtils.SetupMultipliersFromString(localization.Get(Texts.Multipliers));
        InitGame(adapter =>
        {
            gameAdapter = adapter;
            onSuccess();
        }, onFail);
    }

    /// <summary>Takes a step of the start-up. After a failure the player decides when to take it once more.</summary>
    private static async Task Succeed(string name, Action<Block, FailBlock> step)
    {
        while (await FailureOf(step) is { } failure)
        {
            Logger.Exception($"ErrorAlert. AppController. Error in {name}. {failure}");
            await FailureOf((done, _) => ShowErrorAlert(done));
        }
    }

    /// <returns>Null for success.</returns>
    private static Task<string?> FailureOf(Action<Block, FailBlock> step)
    {
        // What comes next begins in a frame of its own, never inside the call that reports.
        var outcome = new TaskCompletionSource<string?>(TaskCreationOptions.RunContinuationsAsynchronously);
        try
        {
            step(
                () => outcome.TrySetResult(null),
                (code, message) => outcome.TrySetResult($"Code - \"{code}\"; Message - \"{message}\""));
        }
        catch (Exception error)
        {
            outcome.TrySetResult(error.ToString());
        }

        return outcome.Task;
    }
}
