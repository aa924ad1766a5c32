namespace Tarrowind.GameCore.Features.Save;

/// <summary>The copy of the save in the cloud.</summary>
public sealed class CloudSaveService(
    CloudSaveProvider provider, ISaveCodec codec, SaveValidator validator, Preferences preferences, ISaveQuestions player)
    : ISaveService, ISupportsResolution, ISupportsReset
{
    private const string PlayerIdKey = "plrId";

    /// <summary>Set while the game on this machine has gone on without a copy that could not be read or taken over.</summary>
    private const string MissedCopyKey = "cloud_copy_missed";

    /// <summary>
    /// The copy may be the best that the player has, so nothing replaces it from the moment that it is asked for until it is
    /// known to be missing, older, loaded or unwanted.
    /// </summary>
    private bool isHeldBack;

    public bool Connected => provider.Connected && !isHeldBack;

    public bool Active => Connected;

    public bool PreferOverLocal => false;

    public SaveLocationType LocationType => SaveLocationType.Cloud;

    public SaveServiceLoadPriority LoadPriority => SaveServiceLoadPriority.Cloud;

    public bool SaveOnTimerElapse => provider.RequiresTimerCheck;

    /// <summary>Compares the signed-in player with the one whose save this machine has.</summary>
    public SaveConnectionStatus CheckPlayerIdentifier()
    {
        if (!provider.RequiresPlayerIdCheck)
            return Connected ? SaveConnectionStatus.Connected : SaveConnectionStatus.NotConnected;
        var saved = preferences.Text(PlayerIdKey);
        return string.IsNullOrEmpty(provider.PlayerId) ? SaveConnectionStatus.NotConnected
            : string.IsNullOrEmpty(saved) || saved == provider.PlayerId ? SaveConnectionStatus.Connected
            : SaveConnectionStatus.InvalidAccount;
    }

    public void SavePlayerId(string playerId) => preferences.Set(PlayerIdKey, playerId);

    public Task<bool> Initialize() => provider.Initialize();

    public Task CheckConnection() => provider.CheckConnection();

    /// <inheritdoc cref="CloudSaveProvider.DeleteSave"/>
    public Task<bool> DeleteSave() => provider.DeleteSave();

    /// <summary>The copy is not written before it was compared with the save of this machine.</summary>
    public Task<bool> RestoreConnection()
    {
        isHeldBack = true;
        return provider.RestoreConnection();
    }

    public async Task<Reply<Save>> Save(Save save)
    {
        SavePlayerId(provider.PlayerId ?? "");
        var written = await Replies.Caught(
            () => provider.Save(codec.EncodeSave(save), save.SaveMetaInfoOrFallback?.SaveTime ?? 0));
        return written.Select(_ => save);
    }

    public async Task<Reply<Save>> Load(SaveLoadOptions loadOptions)
    {
        isHeldBack = true;
        var read = (await Replies.Caught(provider.Load)).Select(codec.DecodeSave);
        if (validator.Validate(read.Value) || await Replies.Caught(provider.GetLastSaveTime) is { Succeeded: true, Value: < 0 })
            Release();
        else
            KeepCopy();
        return read;
    }

    /// <summary>The game on this machine goes on without the copy. The player is asked again before anything replaces it.</summary>
    public void KeepCopy()
    {
        isHeldBack = true;
        preferences.Set(MissedCopyKey, 1);
    }

    /// <summary>
    /// Compares the save times. The player is asked when the cloud's copy is newer, or when the local game was begun while
    /// the copy could not be read.
    /// </summary>
    public async Task<SaveSelectionType> Resolve(Save localSave)
    {
        isHeldBack = true;
        if (await Replies.Caught(provider.GetLastSaveTime) is not { Succeeded: true, Value: var cloudTime })
            return SaveSelectionType.None;
        var localTime = localSave.SaveMetaInfoOrFallback?.SaveTime ?? 0;
        var isInDoubt = preferences.Int(MissedCopyKey) != null ? cloudTime >= 0 : localTime > 0 && localTime < cloudTime;
        var selection = isInDoubt ? await player.ChooseSave(localTime, cloudTime) : SaveSelectionType.LocalIsNewer;
        if (selection != SaveSelectionType.UserSelectedService)
            Release();
        return selection;
    }

    private void Release()
    {
        isHeldBack = false;
        preferences.Remove(MissedCopyKey);
    }
}
