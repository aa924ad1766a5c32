namespace Tarrowind.GameCore.Features.Save;

/// <summary>A cloud that keeps one copy of the save for each player.</summary>
public abstract class CloudSaveProvider
{
    /// <summary>Null or empty while no player is signed in; any constant without <see cref="RequiresPlayerIdCheck"/>.</summary>
    public abstract string? PlayerId { get; }

    /// <summary>Whether to check that the save on this machine belongs to the signed-in account.</summary>
    public abstract bool RequiresPlayerIdCheck { get; }

    /// <summary>Whether to write to the cloud only when the cloud-save timer has run out.</summary>
    public abstract bool RequiresTimerCheck { get; }

    public abstract bool Connected { get; }

    /// <summary>Metadata for a copy that is written now.</summary>
    public virtual SaveServiceMetaInfo? NewMetaInfo => null;

    /// <returns>Whether the cloud can be used.</returns>
    public abstract Task<bool> Initialize();

    public abstract Task CheckConnection();

    public abstract Task<Reply<EncodedSave>> Save(EncodedSave save, long saveTime);

    public abstract Task<Reply<EncodedSave>> Load();

    /// <returns>The save time of the newest copy, in seconds since the first launch; -1 if there is none.</returns>
    public abstract Task<Reply<long>> GetLastSaveTime();

    /// <summary>Deletes a copy in an older format, but not one in the current format.</summary>
    /// <returns>Whether a copy was deleted.</returns>
    public abstract Task<bool> DeleteSave();

    /// <returns>Whether there is a connection now.</returns>
    public abstract Task<bool> RestoreConnection();
}
