namespace Tarrowind.GameCore.Features.Save;

/// <summary>A cloud that keeps one copy of the save for each player.</summary>
public abstract class CloudSaveProvider
{
    /// <summary>Null or empty while no player is signed in.</summary>
    public abstract string? PlayerId { get; }

    /// <summary>The save of this machine may belong to another account than the one that is signed in.</summary>
    public abstract bool RequiresPlayerIdCheck { get; }

    /// <summary>It is written only when the cloud-save timer has run out.</summary>
    public abstract bool RequiresTimerCheck { get; }

    public abstract bool Connected { get; }

    /// <summary>What is noted in a copy that is written now.</summary>
    public virtual SaveServiceMetaInfo? NewMetaInfo => null;

    /// <returns>Whether the cloud can be used.</returns>
    public abstract Task<bool> Initialize();

    public abstract Task CheckConnection();

    public abstract Task<Reply<EncodedSave>> Save(EncodedSave save, long saveTime);

    public abstract Task<Reply<EncodedSave>> Load();

    /// <returns>Seconds lived in the newest copy; -1 when there is none.</returns>
    public abstract Task<Reply<long>> GetLastSaveTime();

    /// <summary>Deletes a copy of an older format. One of the current format is left alone.</summary>
    /// <returns>Whether there was one, and it is gone.</returns>
    public abstract Task<bool> DeleteSave();

    /// <returns>Whether there is a connection now.</returns>
    public abstract Task<bool> RestoreConnection();
}
