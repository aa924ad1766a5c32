using Tarrowind.Bulwarth.Notifications;
using Tarrowind.Bulwarth.Start.Opening;
using Tarrowind.Clans;
using Tarrowind.GameCore.Features.Clans;
using Tarrowind.GameCore.Features.Localization;
using Tarrowind.GameCore.Features.VornFiles;
using Tarrowind.GameCore.Features.Vorn;
using Tarrowind.GameCore.Ui.Alerts;
using Tarrowind.GameServer;

namespace Tarrowind.Bulwarth.Core;

/// <summary>The game's side of the start-up. All of it happens behind the opening picture.</summary>
public sealed class CoreSceneController : AppController
{
    private WorldManagers? world;
    private NotificationsManager? notifications;
    private BonusCodeReceiver? bonusCodes;
    private bool isLaunched, isPlayerReady;

    public CoreSceneController(CoreCanvasController coreCanvas) : base(coreCanvas) =>
        SceneLoader = Scenes.Loader(new LoadingSceneLoadParameters(Enter));

    public SceneLoader SceneLoader { get; }

    protected override async Task<Reply<IGameAdapter?>> InitGame()
    {
        // Large amounts have the same abbreviations in all languages.
        AmountUtils.SetupMultipliersFromString(AmountUtils.BaseMultipliers);
        var features = KRGC.Features;
        var saves = features.Save().SaveManager;
        var clock = features.Chronometer();
        var gameConfiguration = new GameConfiguration();
        gameConfiguration.Load(features.VornFiles().TextByName);
        // Separate from the stage's random numbers, so that a new visual effect changes no battle.
        var luck = new Randomizer(Stage.Chance.Next());
        // Created before the player enters the world, because bonus codes and clans may already add to it.
        world = new WorldManagers(
            gameConfiguration, saves, () => clock.TotalTime, luck, TutorialConfig.LoadBuiltIn(), () => clock.ActualTime);
        bonusCodes = new BonusCodeReceiver(world);
        ShowCastle(world.Battles);
        world.Battles.CastleChosen += ShowCastle;
        if (features.LocalNotifications() is { } local)
            notifications = new NotificationsManager(world, local, features.Localization(), clock, Stage.Platform.Date);
        var players = new GamePlayersManager(world.Battles, world.Shopping, saves, clock, features.GameServerConnection(this),
            noInternet: features.Vorn()?.NoInternetConection ?? false);
        if (features.Clans()?.Core is { } clans)
        {
            ShowProgressIn(clans, players);
            clans.State.PlayerBadgesStorage?.ActivateSubscriptionCheck();
        }

        KeepBadgesForTheCity(features.Alerts());
        TestPurchaseAlert.AskFor(Stage.Platform.Store, features.Alerts());
        if (saves.IsFirstLaunch)
            features.Settings().SetUserSetting(UserSettingType.Vibration, true);

        var game = new GameController(gameConfiguration, players, world.Shopping);
        while (await game.ValidateLocalPlayer() is { Failure: var (code, message) })
        {
            Logger.Log($"GameFullInitialize error. Code - \"{code}\"; Message - \"{message}\"");
            await features.Alerts().AskForRetry();
        }

        players.IdentifyLater(this).Forget();
        return new(game);
    }

    protected override void LaunchGame()
    {
        Log.Info("The game is ready");
        // Not earlier: until now, the game couldn't have saved what a code brings.
        KRGC.Features.Vorn()?.SubscribeForBonusData(bonusCodes!);
        isLaunched = true;
        OpenWorld();
    }

    /// <summary>Also called when the game quits, unless it is already paused.</summary>
    protected override void AppPaused() => notifications?.CalculateAndScheduleFutureEvents();

    /// <summary>Shows the player's castle in the opening picture, now and at the next start.</summary>
    private void ShowCastle(BattleSaveState battles)
    {
        Stage.Platform.Preferences.Set(LoadingSceneController.CastleKey, battles.Castle);
        foreach (var opening in SceneLoader.All<OpeningScene>())
            opening.Show(battles.Castle);
    }

    /// <summary>
    /// Reports waves and badges to the servers. A wave counts for the day and the clan battle in which it's reported.
    /// </summary>
    private void ShowProgressIn(ClanCore clans, GamePlayersManager players)
    {
        clans.OnClansShowStateChanged += _ => Report();
        // At once, as the player may quit before returning to the city.
        world!.Battles.LevelChanged += Report;
        Bind(SceneLoader.OnSceneLoaded.Where(static scene => scene == SceneType.City), _ => Report());
        // If the server only answers after the start, it may know the player by a different id from the one the clans use.
        Bind(players.OnPlayerValidated, _ =>
        {
            if (clans.Initialized)
                clans.CheckCounters();
        });

        void Report()
        {
            if (clans.State.Registered)
                players.Publish();
            // Until the clans are ready, a report would fail and delay the next one.
            if (clans.Initialized)
                clans.UpdateScore(ClanCore.UpdateImportance.Important).Forget();
        }
    }

    /// <summary>
    /// Holds back badge alerts outside the city: some badges come with time, and mustn't cover the opening picture or a battle.
    /// </summary>
    private void KeepBadgesForTheCity(AlertsFeature alerts)
    {
        alerts.AddBlocker(this, AlertKinds.Badge);
        Bind(SceneLoader.OnSceneLoaded.Where(static scene => scene == SceneType.City), _ => alerts.RemoveBlocker(this));
        Bind(SceneLoader.OnSceneUnloaded.Where(static scene => scene == SceneType.City),
            _ => alerts.AddBlocker(this, AlertKinds.Badge));
    }

    private void Enter()
    {
        isPlayerReady = true;
        OpenWorld();
        if (!isLaunched)
            foreach (var opening in SceneLoader.All<OpeningScene>())
                opening.TellToWait();
    }

    /// <summary>Opens the world once both the player and the game are ready.</summary>
    private void OpenWorld()
    {
        if (isLaunched && isPlayerReady)
            SceneLoader.Sequence.UnloadScene(SceneType.Loading)
                .LoadScene(new WorldSceneLoadParameters(world!, world!.IsNew)).Start().Forget();
    }
}
