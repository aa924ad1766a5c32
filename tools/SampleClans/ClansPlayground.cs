using Tarrowind.Bundler;
using Tarrowind.Clans.Chat.Actions;
using Tarrowind.Clans.Model.Modules;
using Tarrowind.Clans.Screens.Landing;
using Tarrowind.Clans.Screens.Window;
using Tarrowind.Engine.Hosting;
using Tarrowind.GameCore;
using Tarrowind.GameCore.Backend.Players;
using Tarrowind.GameCore.Features;
using Tarrowind.GameCore.Features.Clans;
using Tarrowind.GameCore.Features.CoreDefaults;
using Tarrowind.GameCore.Services.KRGames;
using Tarrowind.GameCore.Ui.BackPress;
using Tarrowind.GameCore.Ui.Notifications;
using Tarrowind.GameCore.Ui.Screens;
using Tarrowind.GameServer;
using Tarrowind.LocalServer;
using Tarrowind.Referals;

namespace Tarrowind.SampleClans;

/// <summary>
/// Runs the real server, and the clans of a sample game's player with all modules on. Add it to a stage and await
/// <see cref="Ready"/>. Players added later have no screen.
/// </summary>
public sealed class ClansPlayground : SceneObject
{
    private readonly GCConfig config = new();
    private readonly TaskCompletionSource<SamplePlayer> ready = new(TaskCreationOptions.RunContinuationsAsynchronously);
    private readonly Dictionary<SamplePlayer, SceneObject> machines = [];
    private ShiftedTime time = null!;

    /// <summary>The name of the player on the screen; null leaves them unregistered.</summary>
    public string? Nickname { get; init; } = "Alice";

    /// <summary>Whether the server starts with its sample clans and players, which takes a moment.</summary>
    public bool HasSampleWorld { get; init; }

    /// <summary>Whether the player can mute push notifications. They can't in the shipped game, as desktops get none.</summary>
    public bool HasMuteSwitch { get; init; }

    /// <summary>Changes the clans' configuration. Pass a function that does nothing to get that of the shipped game.</summary>
    public Action<JSONNode> Configure { get; init; } = SwitchEverythingOn;

    public Func<ServerSettings, ServerSettings> ConfigureServer { get; init; } = static settings => settings;

    public Func<GameSection>? GameSection { get; init; }

    public Func<ClansContext, IFeedCustomActionProvider>? FeedCustomActionController { get; init; }

    public CoreCanvasController Canvas { get; } = new();

    public ServerHost Server { get; private set; } = null!;

    /// <summary>Completes with <see cref="Player"/> when everything has started.</summary>
    public Task<SamplePlayer> Ready => ready.Task;

    /// <summary>The player on the screen.</summary>
    public SamplePlayer Player { get; private set; } = null!;

    public ClanCore Core => Player.Core;

    /// <summary>The context of the panel in front, while the window is open.</summary>
    public ClansContext Context => All<ClanPanel>().Last().Context;

    /// <summary>Unix time of the server and of all players' clans. It begins on a Monday morning, far from any battle.</summary>
    public long Now => time.GetUtcNow().ToUnixTimeSeconds();

    public static void SwitchEverythingOn(JSONNode configuration)
    {
        foreach (var module in configuration["modules"].Names)
            configuration["modules"][module] = true;
        configuration["sells_subscription"] = true;
        configuration["has_battle_prizes"] = true;
    }

    /// <summary>Moves <see cref="Now"/> on.</summary>
    public void Skip(TimeSpan span) => time.Shift += span;

    /// <summary>Adds another registered player, without a screen.</summary>
    public async Task<SamplePlayer> AddPlayer(string nickname, int icon = 1, string country = "de", double score = 0)
    {
        await Ready;
        var player = await Launch(new LocalPlayer { Score = score, RegisterDate = Now }, JSONNode.Null());
        await player.Register(nickname, icon, country);
        return player;
    }

    /// <summary>
    /// Kills and restarts the game of an added player. The clans start from their last save, the player's other data is current.
    /// </summary>
    public Task<SamplePlayer> Restart(SamplePlayer player)
    {
        machines[player].Destroy();
        return Launch(new LocalPlayer(player.Game.Player.ToJson()), player.Saved, player.Game);
    }

    protected override void OnCreated()
    {
        time = new ShiftedTime(Stage.Platform.Date);
        var settings =
            new ServerSettings(null) { Time = time, Country = "DE", RecordsRequests = true, HasSampleWorld = HasSampleWorld };
        Server = ServerHost.Start(ConfigureServer(settings)).GetAwaiter().GetResult();
        config.Deployment.Server = new Uri(Server.Address);
        if (Stage.Platform.Date is HeadlessClock clock)
            clock.HeldRequests = () => Server.Faults.Held;

        Add(Canvas);
        AddComponent(new GCBehaviour(config, BuildFeatures));
    }

    protected override void OnFirstFrame() =>
        Connect().ContinueWith(ready.SetFromTask, TaskScheduler.FromCurrentSynchronizationContext());

    protected override void OnDestroyed() => Task.Run(() => Server.DisposeAsync().AsTask());

    private FeatureStorage BuildFeatures(GCConfig framework, GCBehaviour root)
    {
        var clans = new ClansFeatureConfig
        {
            Now = () => Now, Configuration = ReadConfiguration, LandingGameSection = GameSection,
            FeedCustomActionController = FeedCustomActionController,
            AdjustParams = parameters => parameters["enable_push_toggle"] = HasMuteSwitch,
        };
        return FeatureStorageBuilder.BuildBasics(framework, root,
            new GameServerFeature(framework.GameServer, framework.Deployment, root),
            new ReferralsFeature(framework.Referrals, framework.Deployment, root),
            new KRGamesFeature(framework.KRGames, framework.Deployment, root),
            new ClansFeature(clans, framework.Deployment, AddComponent(NewBundler()), root));
    }

    private BundlerManager NewBundler() => new(Library.Folder, config.Deployment);

    private JSONNode ReadConfiguration()
    {
        var configuration = ClansFeatureConfig.ShippedConfiguration();
        Configure(configuration);
        return configuration;
    }

    private async Task<SamplePlayer> Connect()
    {
        await KRGC.Initialize(new FeaturesInitOptions
        {
            AlertsRoot = Canvas.AlertsRoot, ScreensRoot = Canvas.ScreensRoot, DropItemSystemsRoot = Canvas.DropItemSystemsRoot,
        });
        var features = KRGC.Features;
        Canvas.NotificationController.Pages = features.Screens()?.CoreScreensSystem;
        features.Notifications().Inject(Canvas.NotificationController);
        features.BackPress().Enable();
        var game = new SampleGame(features.GameServer()!.Connection, () => Now);
        features.GameServer()!.Inject(game);
        await SamplePlayer.Must(game.CreatePlayer());
        features.CoreDefaults().ConnectWithGame(game, game);
        Player = new SamplePlayer(features.Clans()!.Core, game);
        Player.State.PlayerBadgesStorage?.ActivateSubscriptionCheck();
        if (Nickname != null)
            await Player.Register(Nickname);
        return Player;
    }

    private async Task<SamplePlayer> Launch(LocalPlayer record, JSONNode save, SampleGame? before = null)
    {
        var machine = Add(new Machine());
        var gameServer = new ServerConnection(machine, $"{Server.Address}/game", config.Deployment);
        var game = new SampleGame(gameServer, () => Now) { Player = record };
        gameServer.Inject(game);
        if (before == null)
            await SamplePlayer.Must(game.CreatePlayer());
        else
        {
            game.Crystals = before.Crystals;
            before.Stock.CopyTo(game.Stock, 0);
        }

        SamplePlayer player = null!;
        var configuration =
            new ClansConfiguration(ReadConfiguration(), config.Deployment.ClansSecret, Stage.Library.Terms.Has);
        var core = new ClanCore(Core.Settings with { configuration = configuration },
            Core.Services with
            {
                Send = ClansFeature.SenderTo($"{Server.Address}/clans", machine, config.Deployment),
                GameServer = gameServer,
                Save = () => player.Saved = JSONNode.Parse(player.Core.ToJson().ToString()),
                Window = new UnseenWindow(),
            });
        machines[player = new SamplePlayer(core, game) { Saved = save }] = machine;
        ClanModulesFactory.AddModules(core, player.Told, machine.AddComponent(NewBundler()));
        core.InitState(save);
        core.ConnectWithGame(game, game);
        machine.Core = core;
        return player;
    }

    /// <summary>Drives the game of an added player. Destroying it ends their requests and timers.</summary>
    private sealed class Machine : SceneObject, IUpdate
    {
        public ClanCore? Core { get; set; }

        public void Update() => Core?.Update();
    }

    /// <summary>Replaces the clans window for players without a screen. Once opened, it stays open.</summary>
    private sealed class UnseenWindow : IClansWindow
    {
        public event Block<bool>? ClansShowStateChanged;

        public bool IsClansShowed { get; private set; }

        public void OpenClans() => ClansShowStateChanged.SafeInvoke(IsClansShowed = true);

        public void OpenGlobalChat() => OpenClans();

        public void CloseAllBesides<T>() { }
    }

    private sealed class ShiftedTime(TimeProvider source) : TimeProvider
    {
        private static readonly DateTimeOffset monday = new(2030, 1, 7, 9, 0, 0, TimeSpan.Zero);

        public TimeSpan Shift { get; set; } = monday - source.GetUtcNow();

        public override DateTimeOffset GetUtcNow() => source.GetUtcNow() + Shift;
    }
}
