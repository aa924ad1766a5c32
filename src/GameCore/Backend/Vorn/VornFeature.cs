using Tarrowind.Engine.Hosting;
using Tarrowind.GameCore.Backend.Purchases;
using Tarrowind.Vorn;
using Tarrowind.Vorn.General;
using Tarrowind.Vorn.Modules.Codes;
using Tarrowind.Vorn.Modules.GDPR;
using SaveManager = Tarrowind.Vorn.Saving.SaveManager;
using VornLogger = Tarrowind.Vorn.Logger;

namespace Tarrowind.GameCore.Features.Vorn;

public sealed record VornFeatureConfig : FeatureConfig
{
    public Configuration Configuration { get; init; } = new();
}

/// <summary>
/// The backend client, for the framework and the game. Everything may be called at any time: before the start, values are empty
/// and operations fail.
/// </summary>
public sealed class VornFeature(VornFeatureConfig config, Deployment deployment, Stage stage)
    : Feature(FeatureDependencyType.Vorn, "Vorn Feature"), ICoreSaveable
{
    private static readonly Failure notStarted = FailCode.NotInitializedProperly.Because(
        "Vorn is not started yet. Call Start() before any other Vorn calls.");

    private Manager? manager;

    /// <summary>Raised when the client's state file can't be written. The previous file is kept.</summary>
    public event Action? OnSaveFailed;

    /// <summary>This version of the game is too old to be played.</summary>
    public bool NeedForceUpdate => manager is { State.NeedForceUpdate: true };

    /// <summary>Whether players may be asked to rate the game.</summary>
    public bool RatingEnabled => manager is { State.RatingEnabled: true };

    public bool IsProduction => manager is { State.IsProduction: true };

    /// <summary>Unix time. Ratings from before then no longer count.</summary>
    public long DayXTimestamp => manager?.State.DayXTimestamp ?? 0;

    /// <summary>The machine's country in lower case, not a language. Null before the start.</summary>
    public string? CurrentLocale => manager?.State.CurrentLocale;

    /// <summary>Whether a launch check has failed, and the game may go on without the backend.</summary>
    public bool NoInternetConection =>
        manager is { State: { NoInternetConection: true, Configuration.WorkWithoutInternet: true } };

    /// <summary>The share of a price left to the studio.</summary>
    public float StoreTax => manager?.StoreTax ?? 0;

    public string SaveKey => "vornft";

    public JSONNode GenerateSaveData() => manager?.ToJson() ?? JSONNode.Null();

    public void PrepareFromSave(JSONNode saveData) => manager?.FromJson(saveData);

    /// <summary>The path of a downloaded file; null if there is none.</summary>
    public string? PathToFile(string name) => manager?.FilesModule.GetFilePath(name);

    /// <summary>The text of a downloaded file; null if it is missing or damaged.</summary>
    public string? GetFile(string name) => manager?.FilesModule.GetFile(name);

    /// <summary>The original text of an encoded file; null if it was edited, or if encoding is switched off.</summary>
    public string? DecodeFile(string file) => manager?.FilesModule.DecodeFile(file);

    public PurchaserType GetPurchaserType() => manager?.GetPurchaserType() ?? PurchaserType.NEWBIE;

    /// <summary>Completes once the store is open. If opening fails, the next purchase tries again.</summary>
    public async Task<Reply<Null>> InitializePurchases(PurchaseVornItem[] items) =>
        manager != null ? await manager.PurchasesModule.Initialize(items) : notStarted;

    public void SetGlobalPurchaseObserver(PurchasesGlobalHandler observer) => manager?.PurchasesModule.GlobalHandler = observer;

    /// <summary>Fills the items with the store's prices and titles.</summary>
    public async Task<Reply<PurchaseVornItem[]>> GetPurchaseItemsPrices() =>
        manager != null ? await manager.PurchasesModule.GetProductsInfo() : notStarted;

    /// <summary>Buys a product. <see cref="PurchasesGlobalHandler.OnSuccess"/> grants it before the reply.</summary>
    /// <returns>Null if the player cancelled.</returns>
    public async Task<Reply<PurchaseAnswer?>> BuyProduct(PurchaseVornItem item) =>
        manager != null ? await manager.PurchasesModule.PurchaseItem(item) : notStarted;

    /// <summary>Counts a purchase towards the player's purchaser type. Call it before saving that purchase.</summary>
    /// <param name="dollars">The price.</param>
    public void AddPurchase(double dollars) => manager?.AddPurchase(dollars);

    /// <param name="onPending">Called for every paid product that no caller is waiting for, now and later.</param>
    public void ProcessPendingProducts(PurchasesGlobalBlock onPending) =>
        manager?.PurchasesModule.ProcessPendingProducts(onPending);

    public async Task<Reply<Null>> CompletePendingPurchase(PurchaseVornItem item) =>
        manager != null ? await manager.PurchasesModule.CompletePendingPurchase(item) : notStarted;

    /// <returns>The permanent items and subscriptions that the player owns, in case the save lacks them.</returns>
    public Reply<PurchaseVornItem[]> RestorePurchases() =>
        manager != null ? manager.PurchasesModule.RestorePurchases() : notStarted;

    public CodeValidateHelper? GetCodeValidateHelper() => manager?.CodesModule.ValidateHelper;

    /// <summary>
    /// Connects the game to bonus codes. Waiting codes are redeemed at once, so the game must be ready to grant and save bonuses.
    /// </summary>
    public void SubscribeForBonusData(ICodesAdapter adapter) => manager?.CodesModule.Subscribe(adapter);

    public void UnsubscribeForBonusData() => manager?.CodesModule.Subscribe(null);

    public async Task<Reply<Null>> RequestCode(string? code) =>
        manager != null ? await manager.CodesModule.TryRequestCode(code) : notStarted;

    /// <summary>Shows the player a bonus that the game has granted by itself.</summary>
    public void CodeActivated(BonusData bonusData) => manager?.CodesModule.CodeActivated(bonusData);

    public async Task<Reply<GDPRStatus>> SignUpPrivacyPolicy(string? playerId, string? countryCode) =>
        manager != null ? await manager.GDPRModule.ProcessPrivacyPolicySignUp(playerId, countryCode) : notStarted;

    protected override async Task<Reply<Null>> Prepare(FeaturesInitOptions initOptions, IFeatureStorage featureStorage)
    {
        var start = await Start(featureStorage);
        return start.Succeeded || NoInternetConection
            ? Null.Value
            : new Failure(start.Code, $"{start.Code}: {start.Message}") { Advice = Texts.KrgcInitErrorConnection };
    }

    /// <summary>Completes after the launch checks and the download of new files.</summary>
    private async Task<Reply<Null>> Start(IFeatureStorage features)
    {
        var configuration = config.Configuration with
        {
            ApiUrl = deployment.Resolve(config.Configuration.ApiUrl),
            ApiKey = deployment.VornApiKey,
            SecretKey = deployment.VornSecret,
            Salt = deployment.VornSalt,
            KnowsRepeats = deployment.KnowsRepeats,
        };
        VornLogger.Verbose = configuration.VerboseLogging;
        // Without a key, the backend refuses launch checks. That is only logged, as the game is playable without them.
        if (configuration.ApiKey == "")
            Logger.Error(Name, "There is no apiKey provided at.");

        // Two managers would both write the state file.
        manager?.Dispose();
        manager = null;
        VornLogger.LogMessage("Manager initializing...");
        var saveManager = new SaveManager(stage.Platform.Folder);
        saveManager.OnSaveFailed += () => OnSaveFailed?.Invoke();
        await saveManager.LoadSaveManager();
        manager = new Manager(configuration, saveManager, stage, features);
        // The remote files feature reads through this client, so the manager must be set first.
        manager.ReadDefaults(features.VornFiles().JsonByName(configuration.ConfigName));
        return await manager.VersionCheck();
    }
}

public static class VornFeatureExtensions
{
    /// <summary>Null when the feature is switched off.</summary>
    public static VornFeature? Vorn(this IFeatureStorage storage) => storage.GetFeature<VornFeature>();
}
