using Tarrowind.Engine.Hosting;
using Tarrowind.GameCore.Services.Notifications;

namespace Tarrowind.GameCore.Services;

/// <summary>Times are seconds. Badges and delays apply only in a mode with <see cref="OperatingMode.Queue"/>.</summary>
public sealed record LocalNotificationsFeatureConfig : FeatureConfig
{
    public OperatingMode Mode { get; init; } = OperatingMode.ClearOnForegrounding;

    public bool AutoBadging { get; init; } = true;

    public float MinDelayBeforeFirstNotification { get; init; } = 120;

    public float MinPeriodBetweenNotifications { get; init; } = 300;
}

/// <summary>Schedules notifications for when the player is away. Coming back cancels all of them.</summary>
public sealed class LocalNotificationsFeature(LocalNotificationsFeatureConfig config, GCBehaviour root)
    : Feature(FeatureDependencyType.LocalNotifications, "Local Notifications Feature"),
        ICoreSaveable, IAppPauseListener, IAppResumeListener
{
    private readonly NotificationAuthorizationService authorization = new(root.Stage.Platform.Preferences);

    public event Block<bool>? OnAvailableChanged
    {
        add => authorization.OnAuthorizationChanged += value;
        remove => authorization.OnAuthorizationChanged -= value;
    }

    /// <summary>Set when the feature starts.</summary>
    public GameNotificationsManager Manager { get; private set; } = null!;

    public INotificationResponseObservable NotificationResponder { get; private set; } = null!;

    /// <summary>The player's setting. While it is off, nothing is scheduled.</summary>
    public bool Available
    {
        get => authorization.IsAuthorized;
        set => authorization.IsAuthorized = value;
    }

    /// <summary>On a pause, this feature is called after the game has scheduled its notifications.</summary>
    public int Priority => 1;

    public string SaveKey => "lcl_ntfctns";

    /// <param name="isShowSettings">Whether the player asked for notifications, which undoes an earlier refusal.</param>
    /// <returns>Whether notifications are now allowed.</returns>
    public bool EnableLocalNotification(bool isShowSettings) => authorization.RequestAuthorization(isShowSettings);

    public IGameNotification CreateNotification() => Manager.CreateNotification();

    public PendingNotification? ScheduleNotification(IGameNotification? notification) =>
        Available ? Manager.ScheduleNotification(notification) : null;

    public void CancelAllNotifications() => Manager.CancelAllNotifications();

    public NotificationData? GetLastRespondedNotificationData() => Manager.Platform.RespondedNotificationData;

    public JSONNode GenerateSaveData() => authorization.ToJson();

    public void PrepareFromSave(JSONNode saveData)
    {
        authorization.FromJson(saveData);
        if (authorization is { PreviouslyAuthorized: true, IsAuthorized: false })
            EnableLocalNotification(isShowSettings: false);
    }

    public void SaveNotFound() => authorization.FromJson(null);

    void IAppPauseListener.OnAppPaused() => Manager.OnBackgrounding();

    void IAppResumeListener.OnAppResumed()
    {
        Manager.OnForegrounding();
        CancelAllNotifications();
        Manager.DismissAllNotifications();
    }

    protected override Task<Reply<Null>> Prepare(FeaturesInitOptions initOptions, IFeatureStorage featureStorage)
    {
        try
        {
            Manager = StartManager(new AndroidNotificationsPlatform(root.Stage.Platform.Notifications), root.Stage);
        }
        catch (Exception error)
        {
            // The game is playable without notifications.
            Logger.Exception(error);
            Manager = StartManager(new InertNotificationPlatform(), root.Stage);
        }

        root.Object.Add(new SceneObject { Name = "~~Local Notification Feature", Components = [Manager] });
        Manager.LocalNotificationDelivered += _ => Manager.DismissAllNotifications();
        root.AddAppPauseListener(this);
        root.AddAppResumeListener(this);
        NotificationResponder = root.Own(new NotificationResponder(root.Stage, this, featureStorage.RemoteNotifications()));
        return Ready;
    }

    private GameNotificationsManager StartManager(IGameNotificationsPlatform platform, Stage stage)
    {
        var manager = new GameNotificationsManager(
            config, platform, new DefaultSerializer(stage.Platform.Folder), stage.Platform.Date);
        manager.Initialize();
        return manager;
    }
}

public static class LocalNotificationsExtensions
{
    /// <summary>Null when the feature is switched off.</summary>
    public static LocalNotificationsFeature? LocalNotifications(this IFeatureStorage storage) =>
        storage.GetFeature<LocalNotificationsFeature>();
}
