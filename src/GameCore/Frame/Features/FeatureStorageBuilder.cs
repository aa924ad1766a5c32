using Tarrowind.Engine.Hosting;
using Tarrowind.GameCore.Ui.Settings;
using Tarrowind.GameCore.Ui.Screens;
using Tarrowind.GameCore.Features.AppUpdate;
using Tarrowind.GameCore.Features.Analytics;
using Tarrowind.GameCore.Features.AppTracking;
using Tarrowind.GameCore.Features.DropItemSystem;
using Tarrowind.GameCore.Features.GDPR;
using Tarrowind.GameCore.Features.Localization;
using Tarrowind.GameCore.Features.Vorn;
using Tarrowind.GameCore.Features.SaveExchange;
using Tarrowind.GameServer;
using Tarrowind.Referals;
using Tarrowind.GameCore.Services.KRGames;
using Kind = Tarrowind.GameCore.Features.FeatureDependencyType;

namespace Tarrowind.GameCore.Features;

/// <summary>Creates the features of the framework.</summary>
public static class FeatureStorageBuilder
{
    /// <summary>
    /// What pages, alerts and saves need. These features start without a server and without asking the player anything.
    /// </summary>
    private static readonly Kind[] basics =
    [
        Kind.Localization, Kind.Alerts, Kind.Notifications, Kind.BackPress, Kind.Chronometer, Kind.VornFiles, Kind.CoreDefaults,
        Kind.Rate, Kind.Screens, Kind.DropItemSystem, Kind.Save, Kind.Vibration, Kind.Settings,
    ];

    /// <param name="own">Features of the game or a test. Each replaces the framework's feature of the same kind.</param>
    public static FeatureStorage Build(GCConfig config, GCBehaviour root, params Feature[] own) =>
        Build(All(config, root), own, static _ => true);

    /// <summary>Only the basic features and <paramref name="own"/>, for the gallery and for tests.</summary>
    public static FeatureStorage BuildBasics(GCConfig config, GCBehaviour root, params Feature[] own) =>
        Build(All(config, root), own, basics.Contains);

    /// <summary>
    /// The order matters: it decides which feature starts first if several could, and whose part of the save is written and
    /// restored first. The chronometer comes before all features that use it while they are restored.
    /// </summary>
    private static OrderedDictionary<Kind, Func<Feature?>> All(GCConfig config, GCBehaviour root)
    {
        var stage = root.Stage;
        var platform = root.Stage.Platform;
        var alerts = new AlertsFeature();
        var banners = new NotificationsFeature();
        return new()
        {
            [Kind.Analytics] = When(config.Analytics, () => new AnalyticsFeature(config.Analytics, root)),
            [Kind.Localization] = () => new LocalizationFeature(stage.Library.Terms),

            [Kind.PlayService] = () => new PlayServiceFeature(config.PlayService, stage),
            [Kind.Alerts] = () => alerts,
            [Kind.Notifications] = () => banners,
            [Kind.BackPress] = () => new BackPressFeature(root),
            [Kind.Emulator] = () => new EmulatorFeature(platform),

            [Kind.Chronometer] = () => new ChronometerFeature(
                root, stage.Clock, platform.Date, new TimeServer(root, config.Chronometer, config.Deployment)),

            [Kind.Vorn] = When(config.Vorn, () => new VornFeature(config.Vorn, config.Deployment, stage)),
            [Kind.VornFiles] = () => new VornFilesFeature(Path.Combine(Library.Folder, "config"),
                static name => KRGC.Features.Vorn()?.GetFile(name), static name => KRGC.Features.Vorn()?.PathToFile(name),
                static copy => KRGC.Features.Vorn()?.DecodeFile(copy)),

            [Kind.CoreDefaults] = () => new CoreDefaultsFeature(config.CoreDefaults, root, config.Deployment),
            [Kind.GDPR] = () => new GDPRFeature(config.GDPR, config.Deployment, root),
            [Kind.AppUpdate] = When(config.AppUpdate, () => new AppUpdateFeature(config.AppUpdate, stage)),
            [Kind.Rate] = () => new RateFeature(config.Rate, platform),
            [Kind.AppTracking] = () => new AppTrackingFeature(config.AppTracking, stage),
            [Kind.Ads] = When(config.Ads, () => new AdsFeature(root, config.Ads)),

            [Kind.Referrals] = When(config.Referrals, () => new ReferralsFeature(config.Referrals, config.Deployment, root)),
            [Kind.GameServer] = When(config.GameServer, () => new GameServerFeature(config.GameServer, config.Deployment, root)),

            [Kind.Screens] = When(config.Screens, () => new ScreensFeature(config.Screens)),
            [Kind.KRGames] = When(config.KRGames, () => new KRGamesFeature(config.KRGames, config.Deployment, root)),
            [Kind.DropItemSystem] = When(config.DropItemSystem, () => new DropItemSystemFeature(config.DropItemSystem)),

            // The framework doesn't know the clans: the game passes in their feature.
            [Kind.Clans] = () => null,

            [Kind.LocalNotifications] =
                When(config.LocalNotifications, () => new LocalNotificationsFeature(config.LocalNotifications, root)),
            [Kind.RemoteNotifications] =
                When(config.RemoteNotifications, () => new RemoteNotificationsFeature(config.RemoteNotifications)),

            [Kind.SaveExchange] =
                When(config.SaveExchange, () => new SaveExchangeFeature(config.SaveExchange, config.Deployment, root)),
            [Kind.Save] = () => new SaveFeature(
                root, config.Save with { KeepsDecodedSave = stage.Application.IsForDeveloper }, platform,
                new PlayServicesCloudSaveProvider(platform), new SaveQuestions(alerts, banners, config.Save, platform.Date)),
            [Kind.Vibration] = () => new VibrationFeature(platform),
            [Kind.Settings] = () => new SettingsFeature(stage.Sound, platform.Preferences),
            [Kind.AutoClickerDetector] =
                When(config.AutoClickerDetector, () => new AutoClickerDetectorFeature(config.AutoClickerDetector, stage)),
        };
    }

    private static Func<Feature?> When(FeatureConfig config, Func<Feature> make) => () => config.Enabled ? make() : null;

    private static FeatureStorage Build(OrderedDictionary<Kind, Func<Feature?>> all, Feature[] own, Func<Kind, bool> isWanted)
    {
        var listed = all.Select(entry => Array.Find(own, feature => feature.FeatureDependencyType == entry.Key)
            ?? (isWanted(entry.Key) ? entry.Value() : null));
        return new FeatureStorage(listed.Union(own));
    }
}
