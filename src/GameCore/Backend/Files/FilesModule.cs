using System.Globalization;
using Tarrowind.Vorn.General;
using Tarrowind.Vorn.Networking;
using Tarrowind.Vorn.Saving;
using Save = Tarrowind.Vorn.Saving.Save;

namespace Tarrowind.Vorn.Modules.Files;

/// <summary>Keeps the remote configuration files at the version that the backend names, and serves them by name.</summary>
internal sealed class FilesModule : Module, ISavable
{
    public const string SaveKey = "files_state";

    private readonly NetworkBehaviour network;
    private readonly State general;
    private readonly DataFolder disk;
    private readonly FilesFolder files;
    private readonly FilesState state = new();

    /// <summary>The latest update. No other update starts while it is running, as both would write to the same folder.</summary>
    private Task<Reply<bool>>? updating;

    public FilesModule(NetworkBehaviour network, State general, DataFolder disk, JSONNode record)
    {
        this.network = network;
        this.general = general;
        this.disk = disk;
        files = new FilesFolder(Path.Combine(general.StorageDirectory, "files"), general.Configuration);
        state.DecodeData(record);
        // Each version of the game has its own built-in files, so files that another version downloaded are deleted.
        if (state.LastAppVersion != State.AppVersion)
        {
            files.Clear();
            state = new FilesState();
        }

        state.IsActive = true;
    }

    public override string Abbreviation => "f";

    public override ModuleState ModuleState => state;

    /// <summary>Whether the last update failed because the archive didn't arrive, not because it was damaged.</summary>
    public bool FailDownload { get; private set; }

    public override void AddParametersToServerGlobalRequestParameters(JSONNode parameters)
    {
        parameters[NetworkKeys.kFilesVersion] = state.ActiveVersion.Number.ToString(CultureInfo.InvariantCulture);
        parameters[NetworkKeys.kFilesGroup] = state.ActiveVersion.Group.ToString(CultureInfo.InvariantCulture);
    }

    /// <summary>Switches to the version that the backend describes, even to a lower one.</summary>
    /// <returns>Whether the files served have changed.</returns>
    public Task<Reply<bool>> ForceVersionCheckForServerData(JSONNode described) =>
        updating is { IsCompleted: false } ? updating : updating = Update(described);

    public string? GetFilePath(string name) => general.UseLocalFiles ? null : files.Find(state.ActiveVersion, name);

    public string? GetFile(string name) => GetFilePath(name) is { } path ? files.ReadText(path) : null;

    /// <inheritdoc cref="FilesFolder.DecodeFile"/>
    public string? DecodeFile(string file) => files.DecodeFile(file);

    public Save ToSave() => new(SaveKey, state.EncodeData().ToString());

    private async Task<Reply<bool>> Update(JSONNode described)
    {
        FailDownload = false;
        if (described.IsAbsent())
            return false;
        var newest = new FilesVersion(described["version"].AsInt(), described["player_group"].AsInt());
        var before = state.ActiveVersion;
        var isOnDisk = false;
        if (!newest.IsNewerThenVersion(before))
        {
            isOnDisk = await disk.InBackground(() => files.ValidateResources(newest, described["resources_list"]));
            // Drops the whole set, as its files only work together. Built-in ones serve until the download.
            if (!isOnDisk)
                await disk.InBackground(() => files.Clear(before));
        }

        if (!isOnDisk && await DownloadNextArchive(newest, described) is { Failure: { } failure })
            return failure;
        state.ActiveVersion = newest;
        return !isOnDisk || newest != before;
    }

    private async Task<Reply<Null>> DownloadNextArchive(FilesVersion version, JSONNode described)
    {
        Logger.LogMessage("Start downloading next archive...");
        var download = await network.DownloadArchive(described["zip"].Text ?? "");
        FailDownload = !download.Succeeded;
        var outcome = download.Failure
            ?? await disk.InBackground(() => files.Install(version, download.Value!, described["hash"].Text ?? ""));
        if (outcome is not { } failure)
            return Null.Value;
        Logger.LogError(failure.Code, failure.Message);
        return failure;
    }
}
