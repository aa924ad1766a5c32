using Tarrowind.Engine.Hosting;
using Tarrowind.GameCore.Backend.Purchases;
using Tarrowind.Vorn.General;
using Tarrowind.Vorn.Modules.Codes;
using Tarrowind.Vorn.Modules.GDPR;
using SaveManager = Tarrowind.Vorn.Saving.SaveManager;

namespace Tarrowind.Vorn;

/// <summary>
/// The backend client. Everything may be called at any time: before the start, values are empty and operations fail.
/// </summary>
public sealed class Vorn(Stage stage)
{
    private Manager? manager;

    /// <summary>The state file could not be written. The last one is still there.</summary>
    public event Block? OnSaveFailed;

    public bool NeedForceUpdate => manager is { State.NeedForceUpdate: true };

    public bool RatingEnabled => manager is { State.RatingEnabled: true };

    public bool IsProduction => manager is { State.IsProduction: true };

    public long DayXTimestamp => manager?.State.DayXTimestamp ?? 0;

    /// <summary>The backend could not be reached at the launch, and the game may go on without it.</summary>
    public bool NoInternetConection =>
        manager is { State: { NoInternetConection: true, Configuration.WorkWithoutInternet: true } };

    public float StoreTax => manager?.StoreTax ?? 0;

    public string? CurrentLocale => manager?.State.CurrentLocale;

    /// <summary>Ends after the launch checks and the download of new files. It may be called again after a failure.</summary>
    public async Task<Reply<Null>> Start(Configuration? configuration, IFeatureStorage features)
    {
        if (configuration == null)
            return FailCode.ConfigurationNotProvided.Because("There is no configuration provided at.");
        Logger.Verbose = configuration.VerboseLogging;
        if (configuration.ApiKey == null)
            return FailCode.ApiKeyNotProvided.Because("There is no apiKey provided at.");

        // Two managers would both write the state file.
        manager?.Dispose();
        manager = null;
        Logger.LogMessage("Manager initializing...");
        var saveManager = new SaveManager(stage.Platform.Folder);
        saveManager.OnSaveFailed += () => OnSaveFailed.SafeInvoke();
        await saveManager.LoadSaveManager();
        manager = new Manager(configuration, saveManager, stage, features);
        // The remote files feature reads through this client, which therefore has its manager by now.
        manager.ReadDefaults(features.VornFiles().TextByName(configuration.ConfigName));
        return await manager.VersionCheck();
    }

    public JSONNode ToJson() => manager?.ToJson() ?? JSONNode.Null();

    public void FromJson(JSONNode json) => manager?.FromJson(json);

    public string? GetFilePath(string name) => manager?.FilesModule.GetFilePath(name);

    public string? GetFile(string name) => manager?.FilesModule.GetFile(name);

    public PurchaserType GetPurchaserType() => manager?.GetPurchaserType() ?? PurchaserType.NEWBIE;

    public void InitializePurchases(PurchaseVornItem[] items, Block? onSuccess, FailBlock? onFail) =>
        Started(onFail)?.PurchasesModule.Initialize(items, onSuccess, onFail);

    public void GetPurchaseItemsPrices(PurchaseItemBlock? onSuccess, FailBlock? onFail) =>
        Started(onFail)?.PurchasesModule.GetProductsInfo().Report(items => onSuccess?.Invoke(items), onFail);

    public void BuyProduct(PurchaseVornItem item, Block<PurchaseAnswer>? onSuccess, Block? onCancel, FailBlock? onFail) =>
        Started(onFail)?.PurchasesModule.PurchaseItem(item, answer =>
        {
            manager!.AddPurchase(item.DollarEquivalent);
            onSuccess.SafeInvoke(answer);
        }, onCancel, onFail);

    public void ProcessPendingProducts(PurchasesGlobalBlock onPending, FailBlock? onFail) =>
        Started(onFail)?.PurchasesModule.ProcessPendingProducts(onPending);

    /// <summary>The store reports by itself what is still to be granted, so there is never anything to restore.</summary>
    public void RestorePurchases(Block? onSuccess, FailBlock? onFail)
    {
        if (Started(onFail) == null)
            return;
        Logger.LogMessage("There is nothing to restore.");
        onSuccess.SafeInvoke();
    }

    public void CompletePendingPurchase(PurchaseVornItem item, FailBlock? onFail) =>
        manager?.PurchasesModule.CompletePendingPurchase(item, onFail);

    public void SetGlobalPurchaseObserver(PurchasesGlobalHandler observer) => manager?.PurchasesModule.GlobalHandler = observer;

    public CodeValidateHelper? GetCodeValidateHelper() => manager?.CodesModule.ValidateHelper;

    /// <param name="adapter">None to unsubscribe.</param>
    public void SubscribeForBonusData(ICodesAdapter? adapter) => manager?.CodesModule.Subscribe(adapter);

    public void RequestCode(string? code, Block? onSuccess, FailBlock? onFail) =>
        Started(onFail)?.CodesModule.TryRequestCode(code).Report(onSuccess, onFail);

    public void CodeActivated(BonusData bonusData) => manager?.CodesModule.CodeActivated(bonusData);

    public void SignUpPrivacyPolicy(string? playerId, string? countryCode, Block<GDPRStatus>? onSuccess, FailBlock? onFail) =>
        Started(onFail)?.GDPRModule.ProcessPrivacyPolicySignUp(playerId, countryCode).Report(onSuccess, onFail);

    /// <summary>The manager; without one the caller is told so.</summary>
    private Manager? Started(FailBlock? onFail)
    {
        if (manager == null)
            onFail.SafeInvoke(
                FailCode.NotInitializedProperly, "Vorn is not started yet. Call Start() before any other Vorn calls.");
        return manager;
    }
}
