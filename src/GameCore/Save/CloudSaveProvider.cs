namespace Tarrowind.GameCore.Features.Save;

/// <summary>A cloud that keeps one copy of the save for each player.</summary>
public abstract class CloudSaveProvider
{
    /// <summary>
    /// Null or empty while no player is signed in. Can be any constant if <see cref="RequiresPlayerIdCheck"/> is false.
    /// </summary>
    public abstract string? PlayerId { get; }

    /// <summary>Whether to check that the save on this machine belongs to the signed-in account.</summary>
    public abstract bool RequiresPlayerIdCheck { get; }

    /// <summary>Whether ordinary saves wait for the cloud-save timer before they write to the cloud.</summary>
    public abstract bool RequiresTimerCheck { get; }

    public abstract bool Connected { get; }

    /// <summary>Metadata for a save that is written to the cloud now.</summary>
    public virtual SaveServiceMetaInfo? NewMetaInfo => null;

    /// <returns>Whether the cloud can be used.</returns>
    public abstract Task<bool> Initialize();

    public abstract Task CheckConnection();

    public abstract Task<Reply<EncodedSave>> Save(EncodedSave save, long saveTime);

    public abstract Task<Reply<EncodedSave>> Load();

    /// <returns>
    /// The time of the newest save in the cloud, in seconds since the first launch; -1 if none has the current format.
    /// </returns>
    public abstract Task<Reply<long>> GetLastSaveTime();

    /// <summary>Deletes the save in the cloud if it has an older format.</summary>
    /// <returns>Whether a save was deleted.</returns>
    public abstract Task<bool> DeleteSave();

    /// <returns>Whether there is a connection now.</returns>
    public abstract Task<bool> RestoreConnection();
}
