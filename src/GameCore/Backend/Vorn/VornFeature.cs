using Tarrowind.Engine.Hosting;
using Tarrowind.GameCore.Backend.Purchases;
using Tarrowind.Vorn;
using Tarrowind.Vorn.Modules.Codes;
using Tarrowind.Vorn.Modules.GDPR;
using Client = Tarrowind.Vorn.Vorn;

namespace Tarrowind.GameCore.Features.Vorn;

public sealed record VornFeatureConfig : FeatureConfig
{
    public Configuration Configuration { get; init; } = new();
}

/// <summary>Starts the backend client, keeps its part of the save, and is the way to it for the framework and the game.</summary>
public sealed class VornFeature(VornFeatureConfig config, Deployment deployment, Stage stage)
    : Feature(FeatureDependencyType.Vorn, "Vorn Feature"), ICoreSaveable
{
    private readonly Client client = new(stage);

    /// <summary>This version of the game is too old to be played.</summary>
    public bool NeedForceUpdate => client.NeedForceUpdate;

    /// <summary>Players may be asked how they like the game.</summary>
    public bool RatingEnabled => client.RatingEnabled;

    public bool IsProduction => client.IsProduction;

    /// <summary>Unix time. Ratings from before then no longer count.</summary>
    public long DayXTimestamp => client.DayXTimestamp;

    /// <summary>The machine's country in lower case, not a language. None before the client has started.</summary>
    public string? CurrentLocale => client.CurrentLocale;

    /// <inheritdoc cref="Client.NoInternetConection"/>
    public bool NoInternetConection => client.NoInternetConection;

    /// <summary>The share of a price that the store passes on.</summary>
    public float StoreTax => client.StoreTax;

    public string SaveKey => "vornft";

    public JSONNode GenerateSaveData() => client.ToJson();

    public void PrepareFromSave(JSONNode saveData) => client.FromJson(saveData);

    public void SaveNotFound() { }

    /// <summary>Where a downloaded file lies; none when there is no such download.</summary>
    public string? PathToFile(string name) => client.GetFilePath(name);

    /// <summary>The text of a downloaded file; none when there is no such download, or it is damaged.</summary>
    public string? GetFile(string name) => client.GetFile(name);

    public PurchaserType GetPurchaserType() => client.GetPurchaserType();

    /// <param name="onSuccess">Also after a failure, when a later attempt opens the store.</param>
    public void InitializePurchases(PurchaseVornItem[] items, Block? onSuccess, FailBlock? onFail) =>
        client.InitializePurchases(items, onSuccess, onFail);

    public void SetGlobalPurchaseObserver(PurchasesGlobalHandler observer) => client.SetGlobalPurchaseObserver(observer);

    public void GetPurchaseItemsPrices(PurchaseItemBlock? onSuccess, FailBlock? onFail) =>
        client.GetPurchaseItemsPrices(onSuccess, onFail);

    /// <param name="onSuccess">Must grant nothing: the global observer has done that, as it does after a restart.</param>
    public void BuyProduct(PurchaseVornItem item, Block<PurchaseAnswer>? onSuccess, Block? onCancel, FailBlock? onFail) =>
        client.BuyProduct(item, onSuccess, onCancel, onFail);

    /// <param name="onPending">Told of every paid product that nobody waits for, now and from now on.</param>
    public void ProcessPendingProducts(PurchasesGlobalBlock onPending) => client.ProcessPendingProducts(onPending, null);

    public void CompletePendingPurchase(PurchaseVornItem item, FailBlock? onFail) => client.CompletePendingPurchase(item, onFail);

    public void RestorePurchases(Block? onSuccess, FailBlock? onFail) => client.RestorePurchases(onSuccess, onFail);

    public CodeValidateHelper? GetCodeValidateHelper() => client.GetCodeValidateHelper();

    /// <summary>Redeems the launch link's code at once, so the game must be able to keep what it brings.</summary>
    public void SubscribeForBonusData(ICodesAdapter adapter) => client.SubscribeForBonusData(adapter);

    public void UnsubscribeForBonusData() => client.SubscribeForBonusData(null);

    public void RequestCode(string? code, Block? onSuccess, FailBlock? onFail) => client.RequestCode(code, onSuccess, onFail);

    /// <summary>Tells the player of a bonus that the game has paid by itself.</summary>
    public void CodeActivated(BonusData bonusData) => client.CodeActivated(bonusData);

    public void SignUpPrivacyPolicy(string? playerId, string? countryCode, Block<GDPRStatus>? onSuccess, FailBlock? onFail) =>
        client.SignUpPrivacyPolicy(playerId, countryCode, onSuccess, onFail);

    protected override async Task<Reply<Null>> Prepare(FeaturesInitOptions initOptions, IFeatureStorage featureStorage)
    {
        var configuration = config.Configuration with
        {
            ApiUrl = deployment.Resolve(config.Configuration.ApiUrl),
            ApiKey = deployment.VornApiKey, SecretKey = deployment.VornSecret, Salt = deployment.VornSalt,
        };
        var start = await client.Start(configuration, featureStorage);
        return start.Succeeded || NoInternetConection ? Null.Value : new Failure(start.Code, $"{start.Code}: {start.Message}");
    }
}

public static class VornFeatureExtensions
{
    /// <summary>None when it is switched off.</summary>
    public static VornFeature? Vorn(this IFeatureStorage storage) => storage.GetFeature<VornFeature>();
}
