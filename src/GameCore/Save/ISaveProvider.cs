namespace Tarrowind.GameCore.Features.Save;

/// <summary>One game module's entry in the save.</summary>
public sealed record SaveData(string Key, JSONNode Data);

/// <summary>A game module that keeps an entry in the save.</summary>
public interface ISaveable
{
    /// <summary>Its entry as of now. Asked for on every save.</summary>
    SaveData ToSaveData();
}

public enum SavePriority
{
    Default = 0,

    /// <summary>Also writes the copy in the cloud, which otherwise waits for its timer.</summary>
    Important = 1,
}

/// <summary>Where game modules leave their state and find it again. All times are seconds lived since the first launch.</summary>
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

    /// <summary>The entry as it was loaded at the start.</summary>
    SaveData? GetSaveDataByKey(string? key);

    /// <summary>Nothing is saved while a blocker is registered. False when this one is registered already.</summary>
    bool RegisterSaveBlocker(object? blocker);

    bool UnregisterSaveBlocker(object? blocker);

    /// <summary>Saves unless the last save is less than a minute old.</summary>
    void TryToSave();

    void Save(SavePriority priority);

    /// <summary>Takes the state inside this call too, and answers whether it has reached the disk.</summary>
    Task<bool> SaveAndWait(SavePriority priority);

    /// <summary>Forgets the loaded entries.</summary>
    void Unload();
}
