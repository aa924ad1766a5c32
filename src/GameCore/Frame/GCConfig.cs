using Tarrowind.GameCore.Features.Analytics;
using Tarrowind.GameCore.Features.AppTracking;
using Tarrowind.GameCore.Features.DropItemSystem;
using Tarrowind.GameCore.Features.GDPR;
using Tarrowind.GameCore.Services.KRGames;
using Tarrowind.GameCore.Ui.Screens;
using Tarrowind.GameCore.Features.AppUpdate;
using Tarrowind.GameCore.Features.Vorn;
using Tarrowind.GameCore.Features.SaveExchange;
using Tarrowind.GameServer;
using Tarrowind.Referals;

namespace Tarrowind.GameCore;

/// <summary>The settings of the whole framework: an entry for each feature that has some.</summary>
public sealed record GCConfig
{
    public ApplicationSettings ApplicationSettings { get; init; } = new();

    public Deployment Deployment { get; init; } = new();

    public CoreDefaultsFeatureConfig CoreDefaults { get; init; } = new();

    public VornFeatureConfig Vorn { get; init; } = new();

    public AppUpdateFeatureConfig AppUpdate { get; init; } = new();

    public TimeModuleParams Chronometer { get; init; } = new();

    public GameServerFeatureConfig GameServer { get; init; } = new();

    public ReferalsFeatureConfig Referrals { get; init; } = new();

    public SaveExchangeFeatureConfig SaveExchange { get; init; } = new();

    public AnalyticsFeatureConfig Analytics { get; init; } = new();

    public RateFeatureConfig Rate { get; init; } = new();

    public AppTrackingFeatureConfig AppTracking { get; init; } = new();

    public AdsFeatureConfig Ads { get; init; } = new();

    public GDPRFeatureConfig GDPR { get; init; } = new();

    public KRGamesFeatureConfig KRGames { get; init; } = new();

    public LocalNotificationsFeatureConfig LocalNotifications { get; init; } = new();

    public RemoteNotificationsFeatureConfig RemoteNotifications { get; init; } = new();

    public AutoClickerDetectorConfig AutoClickerDetector { get; init; } = new();

    public SaveFeatureConfig Save { get; init; } = new();

    public PlayServiceFeatureConfig PlayService { get; init; } = new();

    public ScreensFeatureConfig Screens { get; init; } = new();

    public DropItemSystemConfiguration DropItemSystem { get; init; } = new();
}

public sealed record ApplicationSettings
{
    /// <summary>Only for the game's own views: those of the framework and the clans are all laid out for landscape.</summary>
    public ScreenOrientation TargetOrientation { get; init; } = ScreenOrientation.LandscapeLeft;
}
