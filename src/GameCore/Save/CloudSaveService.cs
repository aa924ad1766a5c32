namespace Tarrowind.GameCore.Features.Save;

/// <summary>The copy of the save in the cloud.</summary>
/// <param name="looksAlike">Whether the player would see no difference between two saves.</param>
public sealed class CloudSaveService(
    CloudSaveProvider provider, ISaveCodec codec, SaveValidator validator, Preferences preferences, ISaveQuestions player,
    Func<Save, Save, bool> looksAlike)
    : ISaveService, ISupportsResolution, ISupportsReset
{
    private const string PlayerIdKey = "plrId";

    /// <summary>
    /// Set while the game on this machine has gone on without the copy, until the next one is written: the seconds lived in it
    /// by then, from which on the two may be different games.
    /// </summary>
    private const string MissedCopyKey = "cloud_copy_missed";

    /// <summary>Set for the one start that follows a choice during the game: the player is not asked about it again.</summary>
    private const string ChosenBeforeRestartKey = "cloud_copy_chosen";

    /// <summary>
    /// A game that was not chosen stays in the cloud for so many seconds of play, time away not counted. Who was wrong can leave,
    /// and is asked again.
    /// </summary>
    private const float RegretSeconds = 300;

    /// <summary>Less than any copy has: the player is asked whatever it is.</summary>
    private const int FromTheStart = -1;

    /// <summary>
    /// The copy may be the best that the player has, so nothing replaces it from the moment that it is asked for until it is
    /// known to be missing, older, loaded or unwanted.
    /// </summary>
    private bool isHeldBack;

    /// <summary>Seconds of play until the game that was not chosen may be replaced.</summary>
    private float regretTimer;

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

    /// <summary>With every frame of play.</summary>
    public void Tick(float dt) => regretTimer = Math.Max(0, regretTimer - dt);

    /// <summary>The copy is not written before it was compared with the save of this machine.</summary>
    public Task<bool> RestoreConnection()
    {
        isHeldBack = true;
        return provider.RestoreConnection();
    }

    public async Task<Reply<Save>> Save(Save save)
    {
        if (regretTimer > 0)
            return save;
        SavePlayerId(provider.PlayerId ?? "");
        if (provider.NewMetaInfo is { } metaInfo)
            save = save.ExtendWithServiceMetaInfo(metaInfo);
        var written = await Replies.Caught(
            () => provider.Save(codec.EncodeSave(save), save.SaveMetaInfoOrFallback?.SaveTime ?? 0));
        // Not earlier: a copy that the player has chosen may not have reached this machine's disk when the game is killed.
        if (written.Succeeded && !isHeldBack)
            preferences.Remove(MissedCopyKey);
        return written.Select(_ => save);
    }

    public async Task<Reply<Save>> Load(SaveLoadOptions loadOptions)
    {
        isHeldBack = true;
        var read = (await Replies.Caught(provider.Load)).Select(codec.DecodeSave);
        if (validator.Validate(read.Value) || await Replies.Caught(provider.GetLastSaveTime) is { Succeeded: true, Value: < 0 })
            isHeldBack = false;
        else
            KeepCopy();
        return read;
    }

    /// <summary>
    /// The game on this machine goes on without the copy. The next start asks the player again if nothing replaces it.
    /// </summary>
    public void KeepCopy(long? localTime = null)
    {
        isHeldBack = true;
        preferences.Set(MissedCopyKey, (int)Math.Min(localTime ?? FromTheStart, preferences.Int(MissedCopyKey) ?? int.MaxValue));
    }

    /// <summary>
    /// Compares the save times. The player is asked when the cloud's copy is newer, or was when the local game went on
    /// without it.
    /// </summary>
    public async Task<SaveSelectionType> Resolve(Save localSave)
    {
        isHeldBack = true;
        // Null in a save that does not tell. A game that has only just begun was saved at 0.
        var localTime = localSave.SaveMetaInfoOrFallback?.SaveTime;
        if (await Replies.Caught(provider.GetLastSaveTime) is not { Succeeded: true, Value: var cloudTime })
        {
            KeepCopy(localTime);
            return SaveSelectionType.None;
        }

        var hasChosen = preferences.Int(ChosenBeforeRestartKey) != null;
        preferences.Remove(ChosenBeforeRestartKey);
        var isInDoubt = !hasChosen && (localTime < cloudTime || preferences.Int(MissedCopyKey) < cloudTime);
        var selection = isInDoubt ? await Choose(localSave, localTime, cloudTime) : SaveSelectionType.LocalIsNewer;
        if (hasChosen || selection == SaveSelectionType.UserSelectedLocal)
        {
            KeepCopy(localTime);
            regretTimer = RegretSeconds;
        }

        if (!selection.TakesCopy)
            isHeldBack = false;
        return selection;
    }

    /// <summary>Takes in the game that the player has given up for the copy, which by now is on this machine's disk.</summary>
    /// <param name="restarts">The copy is played only after a restart.</param>
    public async Task Exchange(Save givenUp, bool restarts = false)
    {
        // Before the copy is written: after a kill the next start must know that it is another game.
        KeepCopy();
        if (restarts)
            preferences.Set(ChosenBeforeRestartKey, 1);
        regretTimer = 0;
        var written = await Save(givenUp);
        isHeldBack = false;
        if (written.Succeeded)
            regretTimer = RegretSeconds;
    }

    private async Task<SaveSelectionType> Choose(Save localSave, long? localTime, long cloudTime)
    {
        var copy = (await Replies.Caught(provider.Load)).Select(codec.DecodeSave).Value;
        if (!validator.Validate(copy))
            return await player.ChooseSave(localSave, null, cloudTime);
        // After a last save that did not reach this machine's disk there is the same progress twice, and nothing to choose.
        if (looksAlike(localSave, copy))
            return localTime < cloudTime ? SaveSelectionType.ServiceIsNewer : SaveSelectionType.LocalIsNewer;
        return await player.ChooseSave(localSave, copy, cloudTime);
    }
}
