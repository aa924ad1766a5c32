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

/// <summary>At the start, the highest is asked first.</summary>
public enum SaveServiceLoadPriority
{
    Undefined = 0,
    Local = 1,
    Cloud = 2,
    Exchange = 3,
}

/// <summary>A place besides this machine that keeps a copy of the save.</summary>
public interface ISaveService
{
    /// <summary>Can be reached now.</summary>
    bool Active { get; }

    /// <summary>At the start its copy counts more than the save on this machine.</summary>
    bool PreferOverLocal { get; }

    SaveLocationType LocationType { get; }

    SaveServiceLoadPriority LoadPriority { get; }

    /// <summary>Not written with every save, but only now and then.</summary>
    bool SaveOnTimerElapse { get; }

    /// <returns>What was saved.</returns>
    Task<Reply<Save>> Save(Save save);

    Task<Reply<Save>> Load(SaveLoadOptions loadOptions);
}

/// <param name="PlayerId">Whose save is on this machine; null when that is not known.</param>
public readonly record struct SaveLoadOptions(string? PlayerId);

/// <summary>A location that can say whether its copy or the save on this machine is to be played.</summary>
public interface ISupportsResolution
{
    Task<SaveSelectionType> Resolve(Save localSave);
}

/// <summary>A location that is given the save with which the game has started, whichever that was.</summary>
public interface IRequiresLoadedDataSaving;

/// <summary>A location whose copy replaces a missing or broken save, when the player wants that.</summary>
public interface ISupportsReset;

public static class SaveLocationUtils
{
    public static bool HasLocationFlag(this SaveLocationFilters filters, SaveLocationType type) =>
        filters.HasFlag((SaveLocationFilters)(1 << (int)type));
}
