using Tarrowind.Bundler;
using Tarrowind.Clans;
using Tarrowind.Clans.Chat.Actions;
using Tarrowind.Clans.Networking;
using Tarrowind.Clans.Screens.Alerts;
using Tarrowind.Clans.Screens.Landing;
using Tarrowind.Engine.Hosting;
using Tarrowind.GameCore.Backend;
using Tarrowind.GameCore.Features.CoreDefaults;
using Tarrowind.GameCore.Features.DropItemSystem;
using Tarrowind.GameCore.Features.Save;
using Tarrowind.GameCore.Features.Screens.Panels;
using Tarrowind.GameCore.Features.Vorn;
using Tarrowind.GameCore.Features.VornFiles;
using Tarrowind.GameCore.Networking;
using Tarrowind.GameCore.Services.KRGames;
using Tarrowind.GameCore.Ui.Alerts;
using Tarrowind.GameCore.Ui.Notifications;
using Tarrowind.GameCore.Ui.Screens;
using Tarrowind.GameServer;
using Tarrowind.Referals;
using Kind = Tarrowind.GameCore.Features.FeatureDependencyType;

namespace Tarrowind.GameCore.Features.Clans;

public sealed record ClansFeatureConfig : FeatureConfig
{
    /// <summary>The configuration file with the server's address, the prices and the intervals.</summary>
    public string ParamsFileName { get; init; } = "clans_params.json";

    /// <summary>Can change the contents of <see cref="ParamsFileName"/> before they are used.</summary>
    public Action<JSONNode>? AdjustParams { get; init; }

    /// <summary>Returns the JSON for <see cref="ClansConfiguration"/>.</summary>
    public Func<JSONNode> Configuration { get; init; } = ShippedConfiguration;

    /// <summary>Trusted Unix time in seconds; null for the chronometer's.</summary>
    public Func<long>? Now { get; init; }

    /// <summary>Creates the game's own section of the landing page; null for none.</summary>
    public Func<GameSection>? LandingGameSection { get; init; }

    /// <summary>Provides the game's own buttons beside the clan chat's input; null for none.</summary>
    public Func<ClansContext, IFeedCustomActionProvider>? FeedCustomActionController { get; init; }

    public static JSONNode ShippedConfiguration() =>
        JSONNode.Parse(File.ReadAllText(Path.Combine(Library.Folder, "clans", "configuration.json")));
}

/// <summary>Sets up the clans with the framework's features, and saves their data.</summary>
/// <param name="deployment">Provides the server's address and the secret that signs requests.</param>
/// <param name="bundler">Loads the sticker packs.</param>
/// <param name="root">The clans live as long as it does.</param>
public sealed class ClansFeature(ClansFeatureConfig config, Deployment deployment, BundlerManager bundler, Component root)
    : Feature(Kind.Clans, "Clans Feature"), ICoreSaveable
{
    /// <summary>Set when the feature starts.</summary>
    public ClanCore Core { get; private set; } = null!;

    public override IReadOnlyList<Kind> DependencyMask { get; } =
    [
        Kind.Alerts, Kind.Chronometer, Kind.GameServer, Kind.Localization, Kind.Notifications, Kind.Screens, Kind.Vorn,
        Kind.VornFiles,
    ];

    public string SaveKey => "clns";

    /// <param name="owner">Requests are abandoned when it is destroyed.</param>
    public static ClanSender SenderTo(string server, Behaviour owner, Deployment deployment) => (path, form, commandId) =>
        new NetworkApiRequest($"{server}/{path}", form)
        {
            IsRepeatable = deployment.KnowsRepeats, CommandId = commandId,
        }.Send(owner);

    public JSONNode GenerateSaveData() => Core.ToJson();

    public void PrepareFromSave(JSONNode saveData) => Core.InitState(saveData);

    protected override Task<Reply<Null>> Prepare(FeaturesInitOptions initOptions, IFeatureStorage features)
    {
        var stage = root.Stage;
        var defaults = features.CoreDefaults();
        var chronometer = features.Chronometer();
        var save = features.Save();
        var parameters = features.VornFiles().JsonByName(config.ParamsFileName);
        config.AdjustParams?.Invoke(parameters);
        var settings = new ClanFullSettings(
            new ClansConfiguration(config.Configuration(), deployment.ClansSecret, stage.Library.Terms.Has),
            new ClanParams(parameters),
            defaults.SoftCurrencyIconPack, defaults.HardCurrencyIconPack, defaults.ScoreIconPack, defaults.SubscriptionSprites);

        var behaviour = new ConnectionBehaviour(this);
        root.Object.Add(new SceneObject { Name = "~~ClanServer", Components = [behaviour] });
        var server = deployment.Resolve(settings.parameters.server);
        var services = new ClanServices
        {
            Now = config.Now ?? (() => chronometer.ServerTime),
            Frames = stage.Clock,
            Send = SenderTo(server, behaviour, deployment),
            GameServer = features.GameServerConnection(root),
            Save = () => save.Save(),
            Claims = save.Claims,
            Say = phrase => stage.Library.Terms.Say(phrase),
            // A server on this machine needs no network.
            IsOnline = () => deployment.Server is { IsLoopback: true } || stage.Platform.Device.IsOnline,
            Window = features.Screens()?.CoreScreensSystem,
            Referrals = () => features.Referrals()?.Referrals,
        };
        Core = new ClanCore(settings, services);
        ClanModulesFactory.AddModules(Core, new ClanAnnouncer(Core, features.Alerts(), features.Notifications()), bundler);
        ConnectScreens(features);

        defaults.OnGameConnectedToCore += () =>
        {
            if (defaults.GameAdapter is { } game)
                Core.ConnectWithGame(game, defaults.AnalyticsAdapter);
        };
        return Ready;
    }

    private void ConnectScreens(IFeatureStorage features) =>
        features.Screens()?.CoreScreensSystem?.Connect(ScreenType.Clans, (factory, layer) =>
            new ClanPanelsController(factory, layer, new ClansContext(Core, features.Alerts(), features.Notifications())
            {
                Defaults = features.CoreDefaults(),
                Locale = features.Vorn()?.CurrentLocale ?? root.Stage.Platform.Device.Country.ToLowerInvariant(),
                DropItems = features.DropItemSystem(),
                GameSection = config.LandingGameSection,
                FeedCustomActionController = config.FeedCustomActionController,
                OtherGames = features.GetFeature<KRGamesFeature>(),
            }));

    /// <summary>Drives the requests and the modules' timers, whichever scene is shown.</summary>
    private sealed class ConnectionBehaviour(ClansFeature feature) : Component, IUpdate
    {
        public void Update() => feature.Core.Update();
    }
}

public static class ClansFeatureExtensions
{
    public static ClansFeature? Clans(this IFeatureStorage storage) => storage.GetFeature<ClansFeature>();
}
