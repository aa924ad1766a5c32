namespace Tarrowind.GameCore.Features.Save;

public enum SaveLocationType
{
    Local = 0,
    Cloud = 1,
    Exchange = 2,
    External = 3,
}

[Flags]
public enum SaveLocationFilters
{
    None = 0,
    Local = 1,
    Cloud = 2,
    Exchange = 4,
    External = 8,
    All = 15,
}

/// <summary>The order in which locations are asked for their copy at the start: highest first.</summary>
public enum SaveServiceLoadPriority
{
    Undefined = 0,
    Local = 1,
    Cloud = 2,
    Exchange = 3,
}

/// <summary>A location other than this machine that can keep a copy of the save.</summary>
public interface ISaveService
{
    /// <summary>Whether the location can be reached now.</summary>
    bool Active { get; }

    /// <summary>Whether the game starts with this location's copy rather than the save on this machine.</summary>
    bool PreferOverLocal { get; }

    SaveLocationType LocationType { get; }

    SaveServiceLoadPriority LoadPriority { get; }

    /// <summary>Whether ordinary saves wait for the cloud-save timer before they write to this location.</summary>
    bool SaveOnTimerElapse { get; }

    /// <returns>The save as stored, with the metadata that this location has added.</returns>
    Task<Reply<Save>> Save(Save save);

    Task<Reply<Save>> Load(SaveLoadOptions loadOptions);
}

/// <param name="PlayerId">Owner of the save on this machine; null or empty if unknown.</param>
public readonly record struct SaveLoadOptions(string? PlayerId);

/// <summary>A location that can decide between its copy and the save on this machine.</summary>
public interface ISupportsResolution
{
    Task<SaveSelectionType> Resolve(Save localSave);
}

/// <summary>A location that gets a copy of the save with which the game has started.</summary>
public interface IRequiresLoadedDataSaving;

/// <summary>A location whose copy replaces a missing or damaged save only if the player agrees.</summary>
public interface ISupportsReset;

public static class SaveLocationUtils
{
    public static bool HasLocationFlag(this SaveLocationFilters filters, SaveLocationType type) =>
        filters.HasFlag((SaveLocationFilters)(1 << (int)type));
}
