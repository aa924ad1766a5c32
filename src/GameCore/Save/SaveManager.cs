/*
 * Keeps the modules and their loaded entries in a SaveState, and passes save requests to
 * SaveFeature. The constructor fills the state from the loaded save, PostInit opens saving, and
 * from then on Tick tries an automatic save about every 300 seconds. All requests end in
 * SaveAndWait, which returns false while a blocker is registered or before PostInit. ToJson builds
 * the content from the state.
 */
namespace Tarrowind.GameCore.Features.Save;

/// <summary>The game's side of saving: collects the entries of its modules, and saves every few minutes by itself.</summary>
public sealed class SaveManager : ISaveProvider
{
    /// <summary>Minimum seconds between the last save and one by <see cref="TryToSave"/>.</summary>
    private const long MinResaveTime = 60;

    private const float AutoSaveTime = 300;

    private readonly SaveFeature saveFeature;
    private readonly ChronometerFeature chronometer;
    private readonly SaveState state;
    private readonly HashSet<object> saveBlockers = new(ReferenceEqualityComparer.Instance);
    private bool isInitialized;
    private float autoSaveTimer;

    /// <param name="preferences">Hold the device id.</param>
    /// <param name="loaded">The game's part of the loaded save, if there is one.</param>
    internal SaveManager(SaveFeature saveFeature, ChronometerFeature chronometer, Preferences preferences, JSONNode? loaded)
    {
        this.saveFeature = saveFeature;
        this.chronometer = chronometer;
        state = new SaveState(chronometer, preferences);
        if (!loaded.IsAbsent())
            state.FromJson(loaded);
    }

    public bool SaveEnabled => saveBlockers.Count == 0;

    /// <summary>
    /// Also true on a machine that didn't make the loaded save, because PrevSessionTime is then -1.
    /// </summary>
    public bool IsFirstLaunch => state.PrevSessionTime.IsNegative;

    public long PrevSessionTime => state.PrevSessionTime;

    public long SaveTime => state.SaveTime;

    public float TimeBetweenSessions => chronometer.TotalTime - state.LoadedTime;

    /// <summary>
    /// Before the first save of this run SaveTime is -1, so this is TotalTime + 1: a new game
    /// reaches the 60-second limit of TryToSave at second 59.
    /// </summary>
    public float TimeFromLastSave => chronometer.TotalTime - SaveTime;

    public void SetSaveables(IReadOnlyList<ISaveable>? saveables)
    {
        state.Saveables.Clear();
        AddSaveables(saveables);
    }

    public void AddSaveables(IReadOnlyList<ISaveable>? saveables) => state.Saveables.AddRange(saveables ?? []);

    public void AddSaveable(ISaveable? saveable)
    {
        if (saveable != null && !state.Saveables.Contains(saveable))
            state.Saveables.Add(saveable);
    }

    public SaveData? GetSaveDataByKey(string? key) => state.Loaded.Find(entry => entry.Key == key);

    /// <summary>
    /// Blockers are compared by reference and held once: registering one twice returns false, and a
    /// single unregistering removes it.
    /// </summary>
    public bool RegisterSaveBlocker(object? blocker) => blocker != null && saveBlockers.Add(blocker);

    public bool UnregisterSaveBlocker(object? blocker) => blocker != null && saveBlockers.Remove(blocker);

    public void TryToSave()
    {
        if (TimeFromLastSave >= MinResaveTime)
            Save(SavePriority.Default);
    }

    public void Save(SavePriority priority) => SaveAndWait(priority).Forget();

    public Task<bool> SaveAndWait(SavePriority priority) => isInitialized && SaveEnabled
        ? saveFeature.Save(new SaveOptions { IgnoreSaveTimer = priority > SavePriority.Default })
        : Task.FromResult(false);

    /// <summary>
    /// After this, GetSaveDataByKey finds nothing, and later saves no longer carry over the loaded
    /// entries of modules that haven't been added.
    /// </summary>
    public void Unload() => state.Loaded.Clear();

    /// <summary>Allows saving, as the game has now restored its state.</summary>
    internal void PostInit()
    {
        isInitialized = true;
        autoSaveTimer = AutoSaveTime;
    }

    internal void Tick(float dt)
    {
        if (!isInitialized || (autoSaveTimer -= dt) >= 0)
            return;
        // Restarts in full even if the attempt is skipped or blocked, so the next one comes 300
        // seconds later.
        autoSaveTimer = AutoSaveTime;
        TryToSave();
    }

    /// <summary>
    /// Not a plain read: it moves SaveTime to now, which restarts the 60-second limit, and may
    /// store a new device id.
    /// </summary>
    internal JSONNode ToJson() => state.ToJson();
}
