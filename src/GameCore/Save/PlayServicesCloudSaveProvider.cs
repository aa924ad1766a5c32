/*
 * Stores the encoded save as one named snapshot whose description carries a format marker and the
 * save time. Save writes both, and GetLastSaveTime reads them back from the snapshot list, so the
 * time is known without reading the data. Load and GetLastSaveTime give up early unless Connected,
 * which needs both the initialized flag and a signed-in player.
 */
namespace Tarrowind.GameCore.Features.Save;

/// <summary>Keeps the cloud's copy of the save among the signed-in player's saved games on the platform.</summary>
public sealed class PlayServicesCloudSaveProvider(PlatformServices platform) : CloudSaveProvider
{
    private const string SaveName = "saveName";

    /// <summary>Marks the current format in a snapshot's description.</summary>
    private const string SaveV2Identifier = "Save v2.0";

    private const string TimePrefix = "time:", Tag = "SAVE_PLAY_SERVICE";

    private bool isInitialized;

    /// <summary>
    /// The same for every player, so it can't tell owners apart.
    /// </summary>
    public override string PlayerId => "1";

    public override bool RequiresPlayerIdCheck => false;

    public override bool RequiresTimerCheck => true;

    public override bool Connected => isInitialized && platform.SignIn.IsSignedIn;

    public override SaveServiceMetaInfo NewMetaInfo =>
        new(platform.SavedGames.Place, platform.Date.GetUtcNow().ToUnixTimeSeconds());

    /// <summary>
    /// Only sets the flag and doesn't sign in; RestoreConnection does that.
    /// </summary>
    public override Task<bool> Initialize() => Task.FromResult(isInitialized = true);

    public override Task CheckConnection() => Task.CompletedTask;

    public override async Task<Reply<EncodedSave>> Save(EncodedSave save, long saveTime)
    {
        // The new copy is written even if this fails.
        await DeleteSave();
        var snapshot = new Snapshot(SaveName, $"{SaveV2Identifier};{TimePrefix}{saveTime}", saveTime);
        Logger.Log(Tag, $"Saving to cloud:{snapshot.Name}\n{snapshot.PlayedSeconds}\n{snapshot.Description}\n");
        var written = await platform.SavedGames.Write(snapshot, save.EncodedData);
        if (written.Succeeded)
            Logger.Log(Tag, "Success save write to cloud");
        return written.Succeeded ? save : Fail(written.Code, $"Error save write to cloud: {written.Code} {written.Message}");
    }

    public override async Task<Reply<EncodedSave>> Load()
    {
        // A new player has no copy yet: that's no error to log.
        if (!Connected || (await platform.SavedGames.List()).Value?.All(static copy => copy.Name != SaveName) == true)
            return Failure.Unknown;
        var read = await platform.SavedGames.Read(SaveName);
        if (read.Succeeded)
            Logger.Log(Tag, "Open save data read success");
        return read.Succeeded ? new EncodedSave(read.Value!) : Fail(read.Code, $"Open save fail {read.Code} {read.Message}");
    }

    public override async Task<Reply<long>> GetLastSaveTime()
    {
        if (!Connected)
            return Failure.Unknown;
        var listed = await platform.SavedGames.List();
        // The appended -1 keeps Max from throwing on an empty list, and is the result when no copy
        // has a readable time.
        return listed.Select(static copies => copies.Where(copy => copy.Name == SaveName).Select(TimeOf).Append(-1).Max());
    }

    public override async Task<bool> RestoreConnection()
    {
        isInitialized |= await PlayServiceFeature.SignIn(platform);
        return Connected;
    }

    /// <summary>
    /// Deletes only if a copy lacks the current format's marker. Otherwise, or if listing fails, it
    /// deletes nothing and returns false.
    /// </summary>
    public override async Task<bool> DeleteSave()
    {
        var copies = (await Replies.Caught(platform.SavedGames.List)).Value ?? [];
        return copies.Any(static copy => copy.Name == SaveName && !copy.Description.Contains(SaveV2Identifier))
            && (await Replies.Caught(() => platform.SavedGames.Delete(SaveName))).Succeeded;
    }

    private static long TimeOf(Snapshot copy)
    {
        // "Save v2.0;time:1200" splits into "Save v2.0;" and "1200", giving 1200. Without the
        // prefix the last piece is the whole description, which doesn't parse, giving -1.
        var pieces = copy.Description.Split(TimePrefix, 2);
        return copy.Description.Contains(SaveV2Identifier) && long.TryParse(pieces[^1], out var seconds) ? seconds : -1;
    }

    private static Reply<EncodedSave> Fail(long code, string message)
    {
        Logger.Error(Tag, message);
        return new Failure(code, message);
    }
}
