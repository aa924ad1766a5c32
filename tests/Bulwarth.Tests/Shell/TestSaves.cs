/*
 * Stands in for the save system in tests: it answers a lookup with one fixed entry and records who
 * registers, so that a test can read back what they would write. Nothing reaches a disk, and
 * blockers and requests to save have no effect.
 */
using Tarrowind.GameCore.Features.Save;
using Tarrowind.GameCore.Frame.Json;

namespace Tarrowind.Bulwarth.Tests.Shell;

/// <summary>A save that holds one entry and remembers who writes to it.</summary>
internal sealed class TestSaves(string key = "", string entry = "{}") : ISaveProvider
{
    /// <summary>
    /// Filled by AddSaveable alone. Saved asks them afresh at each call, and throws unless exactly
    /// one of them has the key.
    /// </summary>
    private readonly List<ISaveable> saveables = [];

    public bool IsFirstLaunch => false;

    public float TimeBetweenSessions => 0;

    public float TimeFromLastSave => 0;

    public long PrevSessionTime => 0;

    public long SaveTime => 0;

    /// <summary>The text that would be written now.</summary>
    public string Saved(string key) =>
        saveables.Select(saveable => saveable.ToSaveData()).Single(data => data.Key == key).Data.ToString();

    public void SetSaveables(IReadOnlyList<ISaveable>? saveables) { }

    public void AddSaveables(IReadOnlyList<ISaveable>? saveables) { }

    public void AddSaveable(ISaveable? saveable) => saveables.Add(saveable!);

    public SaveData? GetSaveDataByKey(string? wanted) => wanted == key ? new SaveData(key, JSONNode.Parse(entry)) : null;

    public bool RegisterSaveBlocker(object? blocker) => true;

    public bool UnregisterSaveBlocker(object? blocker) => true;

    public void TryToSave() { }

    public void Save(SavePriority priority) { }

    public void Unload() { }
}
