namespace Tarrowind.GameCore.Features.Save;

/// <summary>Saves the game and all features, on this machine and in the cloud, and restores them at the start.</summary>
public sealed class SaveFeature : Feature, IAppResumeListener, IAppQuitListener
{
    private const string GameKey = "gm", FeaturesKey = "ftrs";
    private const int Refused = -1;
    private const float RetrySeconds = 20;

    private readonly IAppEvents appEvents;
    private readonly SaveFeatureConfig config;
    private readonly Preferences preferences;
    private readonly ISaveQuestions player;
    private readonly SaveValidator saveValidator = new(GameKey);
    private readonly LocalSaveService localSaveService;
    private readonly CloudSaveService cloudSaveService;
    private readonly CloudConnection connection;

    /// <summary>Locations that keep copies of the save, in the order in which they are asked at the start.</summary>
    private readonly List<ISaveService> saveServices;

    private IReadOnlyList<ICoreSaveable> saveables = [];

    /// <summary>The features' parts of the loaded save. If a feature is now switched off, its part is saved unchanged.</summary>
    private JSONNode loadedParts = JSONNode.Object();

    /// <summary>The game that the player gave up for this one. Saves include it until the cloud has it.</summary>
    private Save? givenUp;

    private IAppRestartController? appRestartController;
    private Session? session;

    /// <summary>Seconds until an ordinary save also writes to the cloud.</summary>
    private float cloudSaveTimer;

    /// <summary>Seconds until a failed save is tried again; 0 after a successful one.</summary>
    private float retryTimer;
    private bool blockSaveInCurrentSession;
    private SaveSelectionType currentSaveSelectionType;

    /// <param name="appEvents">Report when the player comes back or quits.</param>
    /// <param name="config">The codec, its salt and more.</param>
    /// <param name="platform">Has the data folder and the preferences.</param>
    /// <param name="cloud">Keeps a copy of the save.</param>
    /// <param name="player">Answers questions about saves, such as which of two games to continue.</param>
    public SaveFeature(
        IAppEvents appEvents, SaveFeatureConfig config, PlatformServices platform, CloudSaveProvider cloud, ISaveQuestions player)
        : base(FeatureDependencyType.Save, "Save Feature")
    {
        this.appEvents = appEvents;
        this.config = config;
        this.player = player;
        preferences = platform.Preferences;
        SaveCodecFactory = new SaveCodecFactory(config.Type, config.Salt);
        var codec = SaveCodecFactory.Create();
        localSaveService = new LocalSaveService(codec, saveValidator, platform.Folder, config.KeepsDecodedSave);
        cloudSaveService = new CloudSaveService(cloud, codec, saveValidator, preferences, player, config.LooksAlike);
        connection = new CloudConnection(cloudSaveService, preferences, player);
        saveServices = [cloudSaveService];
        Claims = new Claims(Save);
    }

    public event Block? OnConnectionStatusChanged
    {
        add => connection.StatusChanged += value;
        remove => connection.StatusChanged -= value;
    }

    /// <summary>
    /// Raised when the player has chosen between two saves and the game has loaded. True if they chose the cloud's.
    /// </summary>
    public event Action<bool>? SaveChosen;

    /// <summary>Raised when saving on this machine fails.</summary>
    public event FailBlock? SaveFailed;

    public event Block? SaveLoadStarted;

    public event Block? SaveLoadFinished;

    /// <summary>Features that start before this one. Most have a part in the save.</summary>
    public override IReadOnlyList<FeatureDependencyType> DependencyMask { get; } =
    [
        FeatureDependencyType.Ads, FeatureDependencyType.Alerts, FeatureDependencyType.Analytics,
        FeatureDependencyType.AppTracking, FeatureDependencyType.KRGames, FeatureDependencyType.Chronometer,
        FeatureDependencyType.Clans, FeatureDependencyType.CoreDefaults, FeatureDependencyType.DevMode,
        FeatureDependencyType.Localization, FeatureDependencyType.LocalNotifications, FeatureDependencyType.Rate,
        FeatureDependencyType.RemoteNotifications, FeatureDependencyType.Settings, FeatureDependencyType.Vorn,
        FeatureDependencyType.Vibration, FeatureDependencyType.PlayService,
    ];

    public int Priority => -9;

    /// <summary>Saves the state of the game's modules.</summary>
    /// <exception cref="InvalidOperationException">The save is not loaded yet.</exception>
    public ISaveProvider SaveManager => Loaded.Manager;

    public SaveCodecFactory SaveCodecFactory { get; }

    public Claims Claims { get; }

    /// <summary>The status of the save that the game started with.</summary>
    public SaveStatus SaveStatus { get; private set; }

    public bool CloudConnected => cloudSaveService.Connected;

    public SaveConnectionStatus ConnectionStatus => connection.Status;

    private Session Loaded => session ?? throw new InvalidOperationException("The save is not loaded yet");

    /// <summary>Adds a location for copies of the save. To load a save from it, add it before this feature starts.</summary>
    public void AddSaveService(ISaveService service)
    {
        var place = saveServices.FindIndex(other => other.LoadPriority < service.LoadPriority);
        saveServices.Insert(place < 0 ? saveServices.Count : place, service);
    }

    /// <summary>Creates a save of the current state.</summary>
    public Save GenerateSave()
    {
        var data = JSONNode.Object();
        data[GameKey] = Loaded.Manager.ToJson();
        data[FeaturesKey] = JSONNode.Object();
        foreach (var saveable in saveables)
            data[FeaturesKey][saveable.SaveKey] = saveable.GenerateSaveData();
        data[FeaturesKey].AddMissing(loadedParts);
        var save = new Save(data, new SaveMetaInfo(Loaded.Clock.TotalTime, cloudSaveTimer, Loaded.Core.PlayerId));
        return givenUp == null ? save : save.InPlaceOf(givenUp);
    }

    public void Save() => Save(new SaveOptions());

    /// <summary>
    /// Captures the current state before it returns, and writes it in the background. Writes keep the order of the calls, and
    /// finish before the program ends.
    /// </summary>
    /// <returns>False if the save was refused, or writing to the disk has failed.</returns>
    public Task<bool> Save(SaveOptions options)
    {
        // Saving before the load has finished would overwrite the player's progress.
        if (blockSaveInCurrentSession || InitState != InitializeState.Initialized)
            return Task.FromResult(false);
        if (Loaded.Clock is { IsValid: false, IsOffline: false })
            return Refuse(null);
        var save = options.SaveOverride ?? (options.EncodedSaveOverride is { } encodedSave
            ? SaveCodecFactory.Create().DecodeSave(encodedSave)
            : GenerateSave());
        return saveValidator.Validate(save) ? Write(save, options) : Refuse("This is no save");
    }

    /// <summary>
    /// Signs in. If the cloud has a different game, the player chooses between the two. Choosing the cloud's game restarts the
    /// program.
    /// </summary>
    public Task<Reply<Null>> RestoreCloudConnection() => Replies.Caught(() => connection.Restore(AgreeWithCloud));

    /// <inheritdoc cref="CloudSaveProvider.DeleteSave"/>
    public Task<bool> DeleteCloudSave() => cloudSaveService.DeleteSave();

    /// <summary>For testing: overwrites the last validated save, which replaces a damaged current save at the start.</summary>
    public Task BreakBackupSave(EncodedSave rewriteData) => localSaveService.BreakBackupSave(rewriteData);

    public void OnAppResumed()
    {
        cloudSaveTimer -= Loaded.Manager.TimeFromLastSave;
        connection.Check().Forget();
    }

    /// <summary>Saves on this machine and in the cloud, even if the cloud-save timer hasn't run out.</summary>
    public void OnAppQuit() => Loaded.Manager.Save(SavePriority.Important);

    /// <summary>Called when the game has restored its state.</summary>
    internal void PostInit()
    {
        Loaded.Manager.PostInit();
        Tell(currentSaveSelectionType);
    }

    internal void Tick(float dt)
    {
        cloudSaveService.Tick(dt);
        Loaded.Manager.Tick(dt);
        if (cloudSaveTimer > 0)
            cloudSaveTimer -= dt;
        if (retryTimer > 0 && (retryTimer -= dt) <= 0)
            Loaded.Manager.Save(SavePriority.Default);
    }

    protected override async Task<Reply<Null>> Prepare(FeaturesInitOptions initOptions, IFeatureStorage featureStorage)
    {
        appRestartController = initOptions.AppRestartController;
        saveables = [Claims, .. featureStorage.AllFeatures.OfType<ICoreSaveable>()];
        await connection.Open(config.DoNotReconnectToTheSaveCloud, localSaveService);
        await Load(featureStorage.CoreDefaults(), featureStorage.Chronometer());
        appEvents.AddAppResumeListener(this);
        appEvents.AddAppQuitListener(this);
        return Null.Value;
    }

    private async Task Load(CoreDefaultsFeature core, ChronometerFeature chronometer)
    {
        SaveLoadStarted.SafeInvoke();
        var local = localSaveService.Load();
        Logger.Log(Name, local != null ? "Local save loaded" : "Failed to load local save");
        cloudSaveService.ForgetLaterCopy(local);
        var (save, status, selection) = await new SaveLoader(saveValidator, player).Load(local, [.. saveServices]);
        Logger.Log(Name, $"Save status: {status}, selection: {selection}");
        SaveStatus = status;
        currentSaveSelectionType = selection;
        // The loaded copy must be on this machine's disk before anything replaces it in the cloud.
        if (status == SaveStatus.Discarded || (save != local && (await localSaveService.Save(save!)).Succeeded))
            cloudSaveService.Settle(save?.SaveMetaInfoOrFallback?.SaveTime);
        // Stores the rejected game in the cloud, so that the player can still quit and choose again.
        givenUp = save?.GivenUp;
        if (givenUp != null && await cloudSaveService.Exchange(givenUp))
            givenUp = null;
        // Players who were just asked which save to use, or whether to start over, already know of the damage.
        if ((status == SaveStatus.Corrupted || local is { IsStandIn: true })
            && save == local && selection != SaveSelectionType.UserSelectedLocal)
            player.TellOfDamage(hasOlderSave: status == SaveStatus.Valid);
        if (status == SaveStatus.Valid)
            Restore(save!);
        SaveLoadFinished.SafeInvoke();
        if (status == SaveStatus.Valid)
            foreach (var service in saveServices.Where(static service => service is IRequiresLoadedDataSaving))
                service.Save(save!).Forget();
        else
            foreach (var saveable in saveables)
                saveable.SaveNotFound();
        var manager = new SaveManager(this, chronometer, preferences, status == SaveStatus.Valid ? save!.Data![GameKey] : null);
        session = new Session(manager, core, chronometer);
        cloudSaveTimer -= manager.TimeBetweenSessions;
    }

    private void Restore(Save save)
    {
        var parts = save.Data![FeaturesKey];
        loadedParts = parts;
        foreach (var saveable in saveables.Where(saveable => parts.Has(saveable.SaveKey)))
        {
            try
            {
                saveable.PrepareFromSave(parts[saveable.SaveKey]);
            }
            catch (Exception error)
            {
                // A damaged part must not lock the player out. Its feature starts as in a new game, and the file is kept.
                Logger.Exception($"\"{saveable.SaveKey}\" in the save is damaged: {error}");
                localSaveService.KeepCurrent();
            }
        }

        cloudSaveTimer = save.SaveMetaInfo?.CloudSaveTimer ?? save.Data["cst"].AsFloat();
    }

    private async Task<bool> Write(Save save, SaveOptions options)
    {
        blockSaveInCurrentSession = options.EndsSaving;
        var local = options.ClearLocalSave ? localSaveService.ClearSaves()
            : options.LocationFilters.HasFlag(SaveLocationFilters.Local) ? localSaveService.Save(save)
            : Task.FromResult(new Reply<Save>(save));
        foreach (var service in saveServices.Where(service => IsDue(service, options)))
            Copy(save, service).Forget();

        var written = await local;
        if (written.Succeeded)
        {
            retryTimer = 0;
            return true;
        }

        SaveFailed.SafeInvoke(written.Code, written.Message);
        // The replacement wasn't stored, so the running game must still be saved.
        if (options.EndsSaving)
            blockSaveInCurrentSession = false;
        // Warns and retries until it works: otherwise all progress since the last good save would be lost.
        player.TellThatSavingFails();
        retryTimer = RetrySeconds;
        return false;
    }

    private async Task Copy(Save save, ISaveService service)
    {
        // Only success restarts the timer, so that a refused copy is tried again with the next save.
        if ((await service.Save(save)).Succeeded && service.SaveOnTimerElapse)
            cloudSaveTimer = Loaded.Core.CloudSaveTime;
    }

    private bool IsDue(ISaveService service, SaveOptions options) =>
        service.Active && options.LocationFilters.HasLocationFlag(service.LocationType)
        && (!service.SaveOnTimerElapse || cloudSaveTimer <= 0 || options.IgnoreSaveTimer);

    private Task<bool> Refuse(string? reason)
    {
        SaveFailed.SafeInvoke(Refused, reason);
        return Task.FromResult(false);
    }

    /// <summary>
    /// Lets the player choose between the running game and the cloud's copy if they differ. Local saving continues meanwhile; the
    /// cloud isn't written until the choice is made.
    /// </summary>
    /// <returns>False if the cloud doesn't answer, or the chosen copy couldn't be loaded or stored.</returns>
    private async Task<bool> AgreeWithCloud()
    {
        var current = GenerateSave();
        var (save, _, selection) = await new SaveLoader(saveValidator, player).Load(current, [cloudSaveService]);
        Tell(selection);
        if (save == current)
        {
            await cloudSaveService.Save(GenerateSave());
            return CloudConnected;
        }

        if (!await Save(new SaveOptions { SaveOverride = save, LocationFilters = SaveLocationFilters.Local }))
            return false;
        cloudSaveService.Settle(save!.SaveMetaInfoOrFallback?.SaveTime);
        appRestartController?.TryToRestartGame();
        return true;
    }

    private void Tell(SaveSelectionType selection)
    {
        if (selection.IsUserSelection)
            SaveChosen?.Invoke(selection == SaveSelectionType.UserSelectedService);
    }

    /// <summary>What is available once the save is loaded.</summary>
    private sealed record Session(SaveManager Manager, CoreDefaultsFeature Core, ChronometerFeature Clock);
}

public static class SaveFeatureExtensions
{
    public static SaveFeature Save(this IFeatureStorage storage) => storage.GetFeature<SaveFeature>()!;
}
