namespace Tarrowind.GameCore.Features.Save;

/// <summary>One game module's entry in the save.</summary>
public sealed record SaveData(string Key, JSONNode Data);

/// <summary>A game module that keeps an entry in the save.</summary>
public interface ISaveable
{
    /// <summary>Returns the current entry. Called whenever the running game is saved.</summary>
    SaveData ToSaveData();
}

public enum SavePriority
{
    Default = 0,

    /// <summary>Also writes the copy in the cloud, which otherwise waits for its timer.</summary>
    Important = 1,
}

/// <summary>
/// Saves the state of game modules and returns it after the next start. Points in time are in seconds since the first launch.
/// </summary>
public interface ISaveProvider
{
    bool IsFirstLaunch { get; }

    float TimeBetweenSessions { get; }

    float TimeFromLastSave { get; }

    long PrevSessionTime { get; }

    long SaveTime { get; }

    void SetSaveables(IReadOnlyList<ISaveable>? saveables);

    void AddSaveables(IReadOnlyList<ISaveable>? saveables);

    void AddSaveable(ISaveable? saveable);

    /// <summary>The entry as loaded at the start.</summary>
    SaveData? GetSaveDataByKey(string? key);

    /// <summary>Stops this provider from saving until the blocker is unregistered. False if it was registered already.</summary>
    bool RegisterSaveBlocker(object? blocker);

    bool UnregisterSaveBlocker(object? blocker);

    /// <summary>Saves unless the last save is less than a minute old.</summary>
    void TryToSave();

    void Save(SavePriority priority);

    /// <summary>Saves the state at the time of the call. The result is whether the save has reached the disk.</summary>
    Task<bool> SaveAndWait(SavePriority priority);

    /// <summary>Forgets the loaded entries.</summary>
    void Unload();
}
