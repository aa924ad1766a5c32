/*
 * Save collects the entries of the registered modules into the loaded array, where
 * GetSaveDataByKey finds them until Unload empties it. The times are fixed or set by the creator,
 * and blockers and TryToSave have no effect, so only Save and SaveAndWait store anything.
 */
namespace Tarrowind.GameCore.Features.Save;

/// <summary>Keeps the entries in memory only, for single scenes (--scene), tools and tests.</summary>
/// <param name="loaded">The entries to start with, as if from the last run.</param>
public sealed class SavesInMemory(params SaveData[] loaded) : ISaveProvider
{
    private readonly HashSet<ISaveable> saveables = [];

    public bool IsFirstLaunch { get; init; }

    public float TimeBetweenSessions { get; init; }

    public float TimeFromLastSave => 0;

    public long PrevSessionTime => 0;

    public long SaveTime => 0;

    public void SetSaveables(IReadOnlyList<ISaveable>? changed)
    {
        saveables.Clear();
        AddSaveables(changed);
    }

    public void AddSaveables(IReadOnlyList<ISaveable>? added) => saveables.UnionWith(added ?? []);

    public void AddSaveable(ISaveable? saveable) => AddSaveables(saveable == null ? null : [saveable]);

    public SaveData? GetSaveDataByKey(string? key) => Array.Find(loaded, entry => entry.Key == key);

    public bool RegisterSaveBlocker(object? blocker) => false;

    public bool UnregisterSaveBlocker(object? blocker) => false;

    public void TryToSave() { }

    /// <summary>
    /// Replaces the whole array: unlike SaveState, it doesn't keep the loaded entries of modules
    /// that aren't registered.
    /// </summary>
    public void Save(SavePriority priority) => loaded = [.. saveables.Select(static saveable => saveable.ToSaveData())];

    public Task<bool> SaveAndWait(SavePriority priority)
    {
        Save(priority);
        return Task.FromResult(true);
    }

    public void Unload() => loaded = [];
}
