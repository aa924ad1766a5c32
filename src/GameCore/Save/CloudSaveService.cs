namespace Tarrowind.GameCore.Features.Save;

/// <summary>The copy of the save in the cloud.</summary>
public sealed class CloudSaveService(
    CloudSaveProvider provider, ISaveCodec codec, SaveValidator validator, Preferences preferences, ISaveQuestions player)
    : ISaveService, ISupportsResolution, ISupportsReset
{
    private const string PlayerIdKey = "plrId";

    /// <summary>
    /// There is a copy that could not be read. It may be the best that the player has, so nothing replaces it before it was
    /// compared with the save of this machine again.
    /// </summary>
    private bool isCopyUnread;

    public bool Connected => provider.Connected && !isCopyUnread;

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

    public Task<bool> RestoreConnection() => provider.RestoreConnection();

    public async Task<Reply<Save>> Save(Save save)
    {
        SavePlayerId(provider.PlayerId ?? "");
        var written = await provider.Save(codec.EncodeSave(save), save.SaveMetaInfoOrFallback?.SaveTime ?? 0);
        return new Reply<Save>(save, written.Failure);
    }

    public async Task<Reply<Save>> Load(SaveLoadOptions loadOptions)
    {
        var read = await provider.Load();
        var save = read.Value is { } encodedSave ? codec.DecodeSave(encodedSave) : null;
        isCopyUnread = !validator.Validate(save) && await provider.GetLastSaveTime() >= 0;
        return new Reply<Save>(save, read.Failure);
    }

    /// <summary>The newer one is the one in which more time was lived. Only when that is the copy, the player is asked.</summary>
    public async Task<SaveSelectionType> Resolve(Save localSave)
    {
        var localTime = localSave.SaveMetaInfoOrFallback?.SaveTime ?? 0;
        var cloudTime = await provider.GetLastSaveTime();
        isCopyUnread = false;
        return localTime > 0 && localTime < cloudTime
            ? await player.ChooseSave(localTime, cloudTime)
            : SaveSelectionType.LocalIsNewer;
    }
}
