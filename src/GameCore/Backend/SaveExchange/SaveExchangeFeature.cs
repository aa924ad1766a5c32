using Tarrowind.GameCore.Features.SaveExchange.Networking;
using Tarrowind.GameCore.Features.SaveExchange.Utils;
using SaveDocument = Tarrowind.GameCore.Features.Save.Save;

namespace Tarrowind.GameCore.Features.SaveExchange;

public sealed record SaveExchangeFeatureConfig : FeatureConfig
{
    /// <summary>The configuration file with the server's address.</summary>
    public string ParamsFileName { get; init; } = "save_exchange_params.json";

    /// <summary>Adds the date to default names, so that a new export doesn't replace the player's previous one.</summary>
    public bool IncludeDateInName { get; init; }
}

/// <summary>
/// A tool for developers: exports the save to a server under a name, or replaces it with one imported from there. A save holds
/// the player's private key, so only the developer page offers this.
/// </summary>
/// <param name="owner">Requests are abandoned when it is destroyed.</param>
public sealed class SaveExchangeFeature(SaveExchangeFeatureConfig config, Deployment deployment, Behaviour owner)
    : Feature(FeatureDependencyType.SaveExchange, "Save Exchange Feature"), ISaveService, IRequiresLoadedDataSaving
{
    /// <summary>The file in the data folder with the save that the last import replaced.</summary>
    public const string ReplacedSaveName = LocalSaveStorage.FileName + ".before-import";

    private const string LogTag = nameof(SaveExchangeFeature);

    private static readonly Failure noName = new(-1, "No save name provided"), noPlayer = new(-1, "No player id provided");
    private static readonly Zipper zipper = new(LocalSaveStorage.FileName);

    private CoreDefaultsFeature coreDefaults = null!;
    private ChronometerFeature chronometer = null!;
    private SaveFeature saveFeature = null!;
    private ServerConnection connection = null!;

    public override IReadOnlyList<FeatureDependencyType> DependencyMask { get; } =
        [FeatureDependencyType.CoreDefaults, FeatureDependencyType.Vorn, FeatureDependencyType.VornFiles];

    bool ISaveService.Active => true;

    bool ISaveService.PreferOverLocal => true;

    SaveLocationType ISaveService.LocationType => SaveLocationType.Exchange;

    SaveServiceLoadPriority ISaveService.LoadPriority => SaveServiceLoadPriority.Exchange;

    bool ISaveService.SaveOnTimerElapse => false;

    /// <param name="saveName">Empty for a default name with the player's id.</param>
    public Task<Reply<Null>> ExportCurrentSave(string saveName) => ExportEncodedSave(EncodeCurrentSave(), saveName);

    public async Task<Reply<Null>> ExportEncodedSave(EncodedSave encodedSave, string saveName)
    {
        if (NameOrDefault(saveName) is not { } name)
            return noName;
        return zipper.Zip(encodedSave.EncodedData, chronometer.ActualTime) is { } archive
            ? await connection.ExportSave(name, archive)
            : Logged("Failed to zip save");
    }

    /// <summary>Imports a save and, if that succeeds, ends the program. The next start plays the imported save.</summary>
    public async Task<Reply<Null>> ImportSave(string saveName)
    {
        if (NameOrDefault(saveName) is not { } name)
            return noName;
        var archive = await connection.ImportSave(name);
        if (archive.Failure is { } failure)
        {
            Logger.Log(LogTag, $"Failed to import save cause: {failure.Code}, {failure.Message}");
            return failure;
        }

        if (zipper.Unzip(archive.Value!) is not { } imported)
            return Logged("Failed to unzip save");

        if (!owner.Stage.Platform.Folder.Write(ReplacedSaveName, EncodeCurrentSave().EncodedData))
            return Logged("Failed to keep the current save");
        var everywhere = new SaveOptions { EncodedSaveOverride = new EncodedSave(imported), IgnoreSaveTimer = true };
        // Save decodes and checks the imported bytes before it writes them anywhere.
        if (!await saveFeature.Save(everywhere))
            return Logged("Failed to store save");
        KRGC.Quit();
        return Null.Value;
    }

    /// <summary>Sends nothing: saves are exported only on request.</summary>
    Task<Reply<SaveDocument>> ISaveService.Save(SaveDocument save) =>
        Task.FromResult<Reply<SaveDocument>>(string.IsNullOrEmpty(save.SaveMetaInfo?.PlayerId) ? noPlayer : save);

    Task<Reply<SaveDocument>> ISaveService.Load(SaveLoadOptions loadOptions) => Task.FromResult<Reply<SaveDocument>>(
        string.IsNullOrEmpty(loadOptions.PlayerId) ? noPlayer : new Failure(-1, "No save to import"));

    protected override Task<Reply<Null>> Prepare(FeaturesInitOptions initOptions, IFeatureStorage featureStorage)
    {
        var parameters = featureStorage.VornFiles().JsonByName(config.ParamsFileName);
        var server = deployment.Resolve(parameters["connection"]["server"].TextOr(""));
        connection = new ServerConnection(owner, server, parameters["package_name"].Text!, deployment.ExchangeSecret);
        coreDefaults = featureStorage.CoreDefaults();
        chronometer = featureStorage.Chronometer();
        saveFeature = featureStorage.Save();
        saveFeature.AddSaveService(this);
        return Ready;
    }

    private static Failure Logged(string message)
    {
        Logger.Log(LogTag, message);
        return new Failure(-1, message);
    }

    private EncodedSave EncodeCurrentSave() => saveFeature.SaveCodecFactory.Create().EncodeSave(saveFeature.GenerateSave());

    /// <returns>Null if there is neither a name nor a player's id to make one from.</returns>
    private string? NameOrDefault(string saveName) =>
        saveName.Length > 0 ? saveName : coreDefaults.PlayerId.Length > 0 ? BuildSaveName(coreDefaults.PlayerId) : null;

    private string BuildSaveName(string playerId) => config.IncludeDateInName
        ? $"save_id{playerId}_{DateTimeOffset.FromUnixTimeSeconds(chronometer.ActualTime):s}"
        : $"save_id{playerId}";
}

public static class SaveExchangeFeatureExtensions
{
    /// <summary>Null when the feature is switched off.</summary>
    public static SaveExchangeFeature? SaveExchange(this IFeatureStorage storage) => storage.GetFeature<SaveExchangeFeature>();
}
