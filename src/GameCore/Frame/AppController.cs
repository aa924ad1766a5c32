using Tarrowind.Bundler;
using Tarrowind.GameCore.Features.Analytics;
using Tarrowind.GameCore.Features.GDPR;
using Tarrowind.GameCore.Features.Localization;
using Tarrowind.GameCore.Ui.Screens;

namespace Tarrowind.GameCore;

/// <summary>Runs the start-up, from the first frame to the game's first scene.</summary>
public abstract class AppController(CoreCanvasController coreCanvas)
    : Component, IUpdate, IAppRestartController, IAppPauseListener, IAppResumeListener
{
    private IGameAdapter? gameAdapter;
    private SaveFeature? saveFeature;
    private bool isStartInitialized;

    public event Action? OnInitializeComplete;

    /// <summary>Null for a game without bundles.</summary>
    public BundlerManager? Bundler { get; init; }

    /// <summary>Everything has started, and the game has been launched or is about to be.</summary>
    public bool IsInitialized { get; private set; }

    public int Priority => 0;

    /// <summary>Tells the player that the game couldn't start. The button runs <paramref name="callback"/>.</summary>
    public static void ShowErrorAlert(Block callback) => KRGC.Features.Alerts().AddAlert(ErrorAlert.AtStart(callback));

    /// <summary>Begins the start-up. Only the first call does anything.</summary>
    public void StartInitialize()
    {
        if (isStartInitialized)
            return;
        isStartInitialized = true;
        StartUp().Forget();
    }

    public void TryToRestartGame() => Stage.Application.Restart();

    public static void OpenClans() => KRGC.Features.Screens()?.CoreScreensSystem?.OpenClans();

    public static void ShowClans() => KRGC.Features.Screens()?.CoreScreensSystem?.ShowClans();

    public static void HideClans() => KRGC.Features.Screens()?.CoreScreensSystem?.HideClans();

    void IUpdate.Update() => saveFeature?.Tick(Stage.Clock.RealDelta);

    /// <summary>Also called on quitting, unless the game is already paused.</summary>
    void IAppPauseListener.OnAppPaused()
    {
        saveFeature?.Save();
        AppPaused();
    }

    void IAppResumeListener.OnAppResumed() => AppResumed();

    protected override void OnFirstFrame() => StartInitialize();

    /// <summary>Prepares the game and returns its adapter, if it has one. Called after all features have started.</summary>
    protected abstract Task<Reply<IGameAdapter?>> InitGame();

    /// <summary>Opens the game's first scene.</summary>
    protected abstract void LaunchGame();

    /// <summary>Called each time the framework fails to start. The player has already been told.</summary>
    protected virtual void OnErrorInitializeCore(long code, string? message) { }

    protected virtual void AppPaused() { }

    protected virtual void AppResumed() { }

    private async Task StartUp()
    {
        var features = KRGC.Features;
        await KRGC.Initialize(new FeaturesInitOptions
        {
            AlertsRoot = coreCanvas.AlertsRoot,
            ScreensRoot = coreCanvas.ScreensRoot,
            DropItemSystemsRoot = coreCanvas.DropItemSystemsRoot,
            AppRestartController = this,
            OnError = OnErrorInitializeCore,
        });
        var banners = features.Notifications();
        coreCanvas.NotificationController.Pages = features.Screens()?.CoreScreensSystem;
        banners.Inject(coreCanvas.NotificationController);
        Stage.Platform.Links.CopiedInstead +=
            () => banners.ShowNotification(new Notification(NotificationType.Information, Texts.KrgcUiLinkCopied));
        Stage.Platform.Links.Refused +=
            () => banners.ShowNotification(new Notification(NotificationType.Warning, Texts.KrgcUiLinkRefused));
        // Loads in the background: the game starts even if a bundle is late or missing.
        Bundler?.OnCachingStateChanged += static caching =>
        {
            if (caching.HasError)
                Logger.Warning(nameof(AppController), $"Error loading bundles. {caching.Error}");
        };
        Bundler?.PrepareCache().Forget();
        await Succeed(nameof(InitGame), GameFullInitialize);
        if (gameAdapter != null && features.GDPR() is { } gdpr)
            await Succeed("the consent", () => gdpr.CheckForGDPR(gameAdapter.PlayerId));

        saveFeature = features.Save();
        await Succeed("the save", saveFeature.PostInit);
        await Succeed("the time offline", features.Chronometer().CheckOffline);
        await Succeed(nameof(ConnectGame), () => ConnectGame(features));
        await Succeed(nameof(LaunchGame), LaunchGame);
    }

    private void ConnectGame(IFeatureStorage features)
    {
        features.BackPress().Enable();
        if (!IsInitialized)
        {
            IsInitialized = true;
            OnInitializeComplete?.Invoke();
        }

        KRGC.AppEvents?.AddAppPauseListener(this);
        KRGC.AppEvents?.AddAppResumeListener(this);
        if (gameAdapter == null)
            return;
        var analytics = features.Analytics();
        features.CoreDefaults().ConnectWithGame(gameAdapter, analytics);
        if (!string.IsNullOrEmpty(gameAdapter.PlayerId))
            analytics?.SetUserProfileId(gameAdapter.PlayerId);
        if (features.Save().SaveManager.IsFirstLaunch)
            analytics?.ReportPostInstall();
    }

    private async Task<Reply<Null>> GameFullInitialize()
    {
        var localization = KRGC.Features.Localization();
        localization.ValidateLocalization(KRGC.Features.VornFiles());
        AmountUtils.SetupMultipliersFromString(localization.Get(Texts.Multipliers));
        var game = await InitGame();
        gameAdapter = game.Value;
        return game.Select(static _ => Null.Value);
    }

    /// <summary>Runs a step of the start-up until it succeeds. After each failure the player decides when to retry.</summary>
    private static async Task Succeed(string name, Func<Task<Reply<Null>>> step)
    {
        while (await Replies.Caught(step) is { Failure: { } failure })
        {
            Logger.Exception(
                $"ErrorAlert. AppController. Error in {name}. Code - \"{failure.Code}\"; Message - \"{failure.Message}\"");
            await KRGC.Features.Alerts().AskForRetry(failure.Advice);
        }
    }

    private static Task Succeed(string name, Action step) => Succeed(name, () =>
    {
        step();
        return Task.FromResult<Reply<Null>>(Null.Value);
    });
}
