namespace Tarrowind.GameCore.Features.Save;

/// <summary>
/// The copy of the save in the cloud. If the cloud has a different game, the player chooses between the two. The other game then
/// stays in the cloud for five minutes of play, so that a player who regrets the choice can quit and choose again. A copy that
/// can't be fetched isn't replaced until it has been compared with the save on this machine.
/// </summary>
/// <param name="looksAlike">Whether two saves look the same to the player.</param>
public sealed class CloudSaveService(
    CloudSaveProvider provider, ISaveCodec codec, SaveValidator validator, Preferences preferences, ISaveQuestions player,
    Func<Save, Save, bool> looksAlike)
    : ISaveService, ISupportsResolution, ISupportsReset
{
    private const string PlayerIdKey = "plrId";

    /// <summary>
    /// The preference with the save time of the cloud's copy; -1 if there was no copy, <see cref="AnotherGame"/> if the copy is
    /// a different game.
    /// </summary>
    private const string OwnCopyKey = "cloud_copy_own";

    /// <summary>Stored instead of a save time while the cloud's copy is known to be a different game.</summary>
    private const int AnotherGame = -2;

    private const float RegretSeconds = 300, Never = float.PositiveInfinity;

    /// <summary>Seconds of play until the cloud's copy may be replaced.</summary>
    private float replaceableIn = Never;

    public bool Connected => Active && replaceableIn < Never;

    public bool Active => provider.Connected;

    public bool PreferOverLocal => false;

    public SaveLocationType LocationType => SaveLocationType.Cloud;

    public SaveServiceLoadPriority LoadPriority => SaveServiceLoadPriority.Cloud;

    /// <summary>
    /// Whether ordinary saves wait for the cloud-save timer. False while the cloud has a different game: that should be replaced
    /// soon, or the next start asks again which game to keep.
    /// </summary>
    public bool SaveOnTimerElapse => provider.RequiresTimerCheck && preferences.Int(OwnCopyKey) > AnotherGame;

    /// <summary>Checks that the signed-in player owns the save on this machine.</summary>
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

    /// <summary>Called every frame of play.</summary>
    public void Tick(float dt) => replaceableIn -= dt;

    /// <summary>Reconnects. The cloud's copy isn't replaced until it has been compared with the save on this machine.</summary>
    public Task<bool> RestoreConnection()
    {
        replaceableIn = Never;
        return provider.RestoreConnection();
    }

    /// <summary>
    /// Makes <see cref="Resolve"/> compare the local save with the cloud's copy again if the local save is missing, has no time,
    /// is older than the copy, or stands in for a damaged save.
    /// </summary>
    public void ForgetLaterCopy(Save? localSave)
    {
        var isUpToDate = localSave is { IsStandIn: false, SaveMetaInfoOrFallback.SaveTime: var saveTime }
            && saveTime >= preferences.Int(OwnCopyKey);
        if (!isUpToDate)
            preferences.Remove(OwnCopyKey);
    }

    /// <summary>Records whether the cloud's copy belongs to this game.</summary>
    /// <param name="ownTime">The copy's save time if it belongs to this game; null if it is a different game.</param>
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

    /// <summary>Replaces the cloud's copy, which the player has chosen, with the game that they rejected.</summary>
    /// <returns>Whether the cloud now has a game that the player didn't choose.</returns>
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

    /// <summary>If the cloud's copy is a different game, lets the player choose between it and the local save.</summary>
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
        // The stored time may be lost, or out of date after a crash. The copy still belongs to this game if it shows the same
        // progress and isn't later than the local save. If it was recorded as a different game, the times must be equal.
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
