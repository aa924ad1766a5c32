namespace Tarrowind.GameCore.Features.Save;

/// <summary>
/// The copy of the save in the cloud. A stored number, its save time, tells which copy this game has written or come from. Any
/// other one is another game, and the player chooses between the two. The game that was not chosen stays in the cloud for five
/// minutes of play: whoever was wrong can leave, and is asked again. A copy that could not be read is never replaced.
/// </summary>
/// <param name="looksAlike">Whether the player would see no difference between two saves.</param>
public sealed class CloudSaveService(
    CloudSaveProvider provider, ISaveCodec codec, SaveValidator validator, Preferences preferences, ISaveQuestions player,
    Func<Save, Save, bool> looksAlike)
    : ISaveService, ISupportsResolution, ISupportsReset
{
    private const string PlayerIdKey = "plrId";

    /// <summary>Seconds lived in the copy that this game has written or come from; -1 when there was none.</summary>
    private const string OwnCopyKey = "cloud_copy_own";

    /// <summary>In place of that number while the copy is known to be another game.</summary>
    private const int AnotherGame = -2;

    private const float RegretSeconds = 300, Never = float.PositiveInfinity;

    /// <summary>Seconds of play until the copy may be replaced.</summary>
    private float replaceableIn = Never;

    public bool Connected => Active && replaceableIn < Never;

    public bool Active => provider.Connected;

    public bool PreferOverLocal => false;

    public SaveLocationType LocationType => SaveLocationType.Cloud;

    public SaveServiceLoadPriority LoadPriority => SaveServiceLoadPriority.Cloud;

    /// <summary>Another game is replaced as soon as it may be. Until then a kill would lead to the same question again.</summary>
    public bool SaveOnTimerElapse => provider.RequiresTimerCheck && preferences.Int(OwnCopyKey) > AnotherGame;

    /// <summary>Compares the signed-in player with the one whose save this machine has.</summary>
    public SaveConnectionStatus CheckPlayerIdentifier()
    {
        if (!provider.RequiresPlayerIdCheck)
            return Active ? SaveConnectionStatus.Connected : SaveConnectionStatus.NotConnected;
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
    public void Tick(float dt) => replaceableIn -= dt;

    /// <summary>The copy is not written before it was compared with the save of this machine.</summary>
    public Task<bool> RestoreConnection()
    {
        replaceableIn = Never;
        return provider.RestoreConnection();
    }

    /// <summary>
    /// A save from before the noted copy has not come from it: a later one has never reached the disk. What stands in for a damaged
    /// save may even be the game that was given up for the copy.
    /// </summary>
    public void ForgetLaterCopy(Save? localSave)
    {
        if (localSave is not { IsStandIn: false } || !(localSave.SaveMetaInfoOrFallback?.SaveTime >= preferences.Int(OwnCopyKey)))
            preferences.Remove(OwnCopyKey);
    }

    /// <summary>Notes whose the copy is, once that is known.</summary>
    /// <param name="ownTime">Seconds lived in it, if this game has written it or comes from it; null for another game.</param>
    public void Settle(long? ownTime)
    {
        preferences.Set(OwnCopyKey, (int)(ownTime ?? AnotherGame));
        replaceableIn = ownTime == null ? RegretSeconds : 0;
    }

    public async Task<Reply<Save>> Save(Save save)
    {
        if (replaceableIn > 0)
            return Failure.Unknown;
        var written = await Write(save);
        if (written.Succeeded)
            Settle(save.SaveMetaInfoOrFallback?.SaveTime ?? 0);
        return written;
    }

    /// <summary>The game that was given up for the copy takes its place.</summary>
    /// <returns>Whether a game that was not chosen lies there now.</returns>
    public async Task<bool> Exchange(Save givenUp)
    {
        if (replaceableIn <= 0 && (await Write(givenUp)).Succeeded)
            Settle(null);
        return replaceableIn is > 0 and < Never;
    }

    public async Task<Reply<Save>> Load(SaveLoadOptions loadOptions)
    {
        var read = (await Replies.Caught(provider.Load)).Select(codec.DecodeSave);
        if (!read.Succeeded && await Replies.Caught(provider.GetLastSaveTime) is { Succeeded: true, Value: < 0 })
            replaceableIn = 0;
        return read;
    }

    /// <summary>The player is asked when the copy is another game.</summary>
    public async Task<SaveSelectionType> Resolve(Save localSave)
    {
        replaceableIn = Never;
        if (await Replies.Caught(provider.GetLastSaveTime) is not { Succeeded: true, Value: var copyTime })
            return SaveSelectionType.None;
        if (copyTime < 0 || copyTime == preferences.Int(OwnCopyKey))
        {
            Settle(copyTime);
            return SaveSelectionType.LocalIsNewer;
        }

        var read = await Load(default);
        var copy = validator.Validate(read.Value) ? read.Value : null;
        // The number may be lost, or a kill came before it. The game's own copy shows the same progress, and no later time; if the
        // number still speaks of another game, the very same time.
        var lead = (localSave.SaveMetaInfoOrFallback?.SaveTime ?? copyTime) - copyTime;
        var isOwn = copy != null && looksAlike(localSave, copy)
            && (preferences.Int(OwnCopyKey) == AnotherGame ? lead == 0 : lead >= 0);
        var selection = isOwn ? SaveSelectionType.LocalIsNewer : await player.ChooseSave(localSave, copy, copyTime);
        if (selection != SaveSelectionType.UserSelectedService && read.Succeeded)
            Settle(selection == SaveSelectionType.LocalIsNewer ? copyTime : null);
        return selection;
    }

    private async Task<Reply<Save>> Write(Save save)
    {
        SavePlayerId(provider.PlayerId ?? "");
        if (provider.NewMetaInfo is { } metaInfo)
            save = save.ExtendWithServiceMetaInfo(metaInfo);
        var written = await Replies.Caught(
            () => provider.Save(codec.EncodeSave(save), save.SaveMetaInfoOrFallback?.SaveTime ?? 0));
        return written.Select(_ => save);
    }
}
