namespace Tarrowind.GameCore.Features.Save;

/// <summary>
/// Keeps the state of the game and of all features, on this machine and wherever else there is a place for it, and brings it back
/// at the start.
/// </summary>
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

    /// <summary>The places for copies, in the order in which they are asked at the start.</summary>
    private readonly List<ISaveService> saveServices;

    private IReadOnlyList<ICoreSaveable> saveables = [];

    /// <summary>The parts as they were loaded. Those of features that are switched off at this start are kept.</summary>
    private JSONNode loadedParts = JSONNode.Object();

    /// <summary>The game that the player has given up for this one. It goes with every save until the cloud keeps it.</summary>
    private Save? givenUp;

    private IAppRestartController? appRestartController;
    private Session? session;

    /// <summary>Seconds until the copy in the cloud may be written again.</summary>
    private float cloudSaveTimer;

    /// <summary>Seconds until a save that has failed is tried again; 0 after one that succeeded.</summary>
    private float retryTimer;
    private bool blockSaveInCurrentSession;
    private SaveSelectionType currentSaveSelectionType;

    /// <param name="appEvents">Tell when the player comes back.</param>
    /// <param name="config">The codec and its salt.</param>
    /// <param name="platform">Has the data folder and the preferences.</param>
    /// <param name="cloud">Keeps a copy.</param>
    /// <param name="player">Decides between copies.</param>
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

    /// <summary>The player chose between two saves; true for the cloud's. A choice at the start is told after start-up.</summary>
    public event Action<bool>? SaveChosen;

    /// <summary>Progress was not saved on this machine.</summary>
    public event FailBlock? SaveFailed;

    public event Block? SaveLoadStarted;

    public event Block? SaveLoadFinished;

    /// <summary>Every feature that has a part in the save or is used while it is restored.</summary>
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

    /// <summary>Where the game's modules leave their state.</summary>
    /// <exception cref="InvalidOperationException">The save is not loaded yet.</exception>
    public ISaveProvider SaveManager => Loaded.Manager;

    public SaveCodecFactory SaveCodecFactory { get; }

    public Claims Claims { get; }

    /// <summary>The status of the save that the game started with.</summary>
    public SaveStatus SaveStatus { get; private set; }

    public bool CloudConnected => cloudSaveService.Connected;

    public SaveConnectionStatus ConnectionStatus => connection.Status;

    private Session Loaded => session ?? throw new InvalidOperationException("The save is not loaded yet");

    /// <summary>Adds a place for a copy. One that is added before this feature starts is also asked for its copy then.</summary>
    public void AddSaveService(ISaveService service)
    {
        var place = saveServices.FindIndex(other => other.LoadPriority < service.LoadPriority);
        saveServices.Insert(place < 0 ? saveServices.Count : place, service);
    }

    /// <summary>The state of this moment.</summary>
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
    /// The state is taken inside this call. It reaches the disk while the game goes on, in the order of the calls, and before the
    /// program ends.
    /// </summary>
    /// <returns>Whether it has arrived there.</returns>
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

    /// <summary>Signs in and agrees with the cloud on one save. If that is the cloud's, the game restarts with it.</summary>
    public Task<Reply<Null>> RestoreCloudConnection() => Replies.Caught(() => connection.Restore(AgreeWithCloud));

    /// <inheritdoc cref="CloudSaveProvider.DeleteSave"/>
    public Task<bool> DeleteCloudSave() => cloudSaveService.DeleteSave();

    /// <summary>For trying out a start at which the last good save is damaged too.</summary>
    public Task BreakBackupSave(EncodedSave rewriteData) => localSaveService.BreakBackupSave(rewriteData);

    public void OnAppResumed()
    {
        cloudSaveTimer -= Loaded.Manager.TimeFromLastSave;
        connection.Check().Forget();
    }

    /// <summary>The copy would otherwise lag behind by as much as its timer.</summary>
    public void OnAppQuit() => Loaded.Manager.Save(SavePriority.Important);

    /// <summary>The game has taken over what was loaded.</summary>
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
        (SaveStatus, currentSaveSelectionType) = (status, selection);
        // It must be on this machine's disk before anything replaces it in the cloud.
        if (status == SaveStatus.Discarded || (save != local && (await localSaveService.Save(save!)).Succeeded))
            cloudSaveService.Settle(save?.SaveMetaInfoOrFallback?.SaveTime);
        // The two games change places, after a choice in the settings too: whoever was wrong can leave and choose again.
        givenUp = save?.GivenUp;
        if (givenUp != null && await cloudSaveService.Exchange(givenUp))
            givenUp = null;
        // A player who has chosen between two saves, or to start over, knows already.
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
        // The replacement was not stored, so the running game must go on being saved.
        if (options.EndsSaving)
            blockSaveInCurrentSession = false;
        // Again and again, until there is room: all since the last good save would be lost.
        player.TellThatSavingFails();
        retryTimer = RetrySeconds;
        return false;
    }

    private async Task Copy(Save save, ISaveService service)
    {
        // A copy that is refused now is written with the next save, not only after another round of the timer.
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

    /// <summary>Local saving goes on meanwhile; the cloud is not written until the choice is made.</summary>
    /// <returns>False when the cloud does not answer, or the copy of the player's choice could not be taken over.</returns>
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

    /// <summary>What there is from the moment the save is loaded.</summary>
    private sealed record Session(SaveManager Manager, CoreDefaultsFeature Core, ChronometerFeature Clock);
}

public static class SaveFeatureExtensions
{
    public static SaveFeature Save(this IFeatureStorage storage) => storage.GetFeature<SaveFeature>()!;
}
