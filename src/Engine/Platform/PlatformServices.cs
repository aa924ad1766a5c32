namespace Tarrowind.Engine.Platform;

/// <summary>
/// Services of the system around the game, in versions for desktops. Other systems, and tests, replace them. They keep their
/// files in the data folder.
/// </summary>
public sealed class PlatformServices(DataFolder folder, IWindow window, Uri? link = null)
{
    private INotifications? notifications;

    public DataFolder Folder => folder;

    /// <summary>The machine's date, which the player can set.</summary>
    public TimeProvider Date { get; init; } = TimeProvider.System;

    public Preferences Preferences => field ??= new Preferences(folder);

    public Device Device
    {
        get => field ??= Device.Read(folder, link);
        set;
    }

    public Links Links { get; } = new(window);

    public IVibrator Vibrator { get; set; } = new NoVibrator();

    public INotifications Notifications
    {
        get => notifications ??= new LocalNotifications(folder, window, Date, Scheduler, OpeningNotification);
        set => notifications = value;
    }

    /// <summary>Shows notifications while the game is closed; null if none are to be shown then.</summary>
    public IScheduler? Scheduler { get; set; }

    /// <summary>Id of the notification through which the player opened the game.</summary>
    public int? OpeningNotification { get; set; }

    public ISignIn SignIn { get; set; } = new LocalSignIn();

    public ISavedGames SavedGames { get; set; } = new LocalSavedGames(folder);

    public IStore Store
    {
        get => field ??= new SandboxStore(folder);
        set;
    }

    public IAds Ads { get; set; } = new LocalAds();

    public ITracking Tracking { get; set; } = new LocalTracking();

    public IAppUpdates AppUpdates { get; set; } = new ManualAppUpdates();

    /// <summary>Called in every frame, and now and then while the game is paused.</summary>
    internal void Update()
    {
        folder.Update();
        notifications?.Update();
    }

    internal void End() => notifications?.End();
}
