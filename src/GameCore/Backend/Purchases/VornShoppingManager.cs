using System.Globalization;
using Tarrowind.GameCore.Features.Vorn;
using Tarrowind.Vorn;
using Details = System.Collections.Generic.IReadOnlyDictionary<string, object?>;

namespace Tarrowind.GameCore.Backend.Purchases;

/// <summary>
/// The framework's side of a shop: currencies, purchases through the store, and analytics for both. The game's subclass grants
/// what was bought.
/// </summary>
public abstract class VornShoppingManager(ISaveProvider saves) : ISaveable
{
    private const string Tag = nameof(VornShoppingManager), DayKey = "current_day", PurchaserTypeKey = "purchare_type";
    private const string QueuedIapKey = "item_in_queue_iap", QueuedIdKey = "item_in_queue_id";
    private const int MaxMissedDays = 7, NoItem = -1;

    private readonly Dictionary<int, ShopCurrency> currencies = [];
    private ShopServices? services;
    private ShopCurrency? hardCurrency;
    private VornShopItem[] shopItems = [];
    private int currentDay;
    private PurchaserType currentPurchaserType = PurchaserType.NEWBIE;

    /// <summary>The item that the player chose last, to tell apart items that share a store product.</summary>
    private QueuedItem? shopItemInQueue;

    public ShopCurrency? GetCurrency(int id) => currencies.GetValueOrDefault(id);

    public virtual SaveData ToSaveData() => ToBaseRecord();

    /// <param name="additionalInformation">Added to the purchase's analytics event.</param>
    /// <returns>True once <see cref="ShopItemPurchased"/> has granted the item; false if the player cancelled.</returns>
    public async Task<Reply<bool>> PurchaseShopItem(VornShopItem? shopItem, Details? additionalInformation = null)
    {
        if (shopItem == null || services is not { Vorn: var vorn })
            return Failure.Unknown;

        Remember(shopItemInQueue = new QueuedItem(shopItem.id, shopItem.IapName));
        // If the program is killed now, the purchase survives, so the game's notes about it must survive too.
        saves.Save(SavePriority.Default);
        var purchaserType = vorn.GetPurchaserType().ToString();
        var purchase = await vorn.BuyProduct(shopItem);
        if (purchase.Value is { } answer)
            services.Analytics?.Purchase(shopItem.IapName, shopItem.equivalent * vorn.StoreTax, hardCurrency?.ToValueString("N0"),
                purchaserType, additionalInformation, shopItem, answer);
        return purchase.Select(static answer => answer != null);
    }

    /// <summary>
    /// Restores permanent items and subscriptions that the save lacks, for example because the player started over.
    /// </summary>
    public Reply<Null> RestorePurchases()
    {
        var owned = services?.Vorn.RestorePurchases() ?? Failure.Unknown;
        foreach (var item in owned.Value ?? [])
            ShopItemRestored((VornShopItem)item);
        return owned.Select(static _ => Null.Value);
    }

    /// <summary>Asks for the store's prices, after which items raise <see cref="PurchaseVornItem.OnUpdated"/>.</summary>
    public void UpdatePurchaseItemsPrices() => services?.Vorn.GetPurchaseItemsPrices().Forget();

    /// <summary>Sends an analytics event if the player's purchaser type has changed.</summary>
    public void CheckPurchaserType()
    {
        if (services?.Vorn.GetPurchaserType() is not { } type || type == currentPurchaserType)
            return;
        currentPurchaserType = type;
        services.Analytics?.SendEvent($"value_{type.ToString().ToLowerInvariant()}");
    }

    public VornShopItem? FindShopItemByIapName(string? name) => string.IsNullOrEmpty(name)
        ? null
        : Array.Find(shopItems, item => item.IapName == name && shopItemInQueue == new QueuedItem(item.id, name))
            ?? Array.Find(shopItems, item => item.IapName == name);

    public void SendAddCurrencyEvent(string name, string currentAmount, string amount, Details? additionalInformation) =>
        services?.Analytics?.AddCurrency(name, currentAmount, amount, additionalInformation);

    public void SendSpendCurrencyEvent(string name, string currentAmount, string amount, Details? additionalInformation) =>
        services?.Analytics?.SpendCurrency(name, currentAmount, amount, additionalInformation);

    public void SendReplaceCurrencyEvent(string name, string currentAmount, string amount, Details? additionalInformation) =>
        services?.Analytics?.ReplaceCurrency(name, currentAmount, amount, additionalInformation);

    /// <summary>
    /// Starts the shop. Call this once, when the game can grant purchases: some from the last run may arrive right away.
    /// </summary>
    /// <param name="services">Null for a world without a store: every purchase for money then fails.</param>
    protected void Init(VornShopItem[] items, ShopServices? services)
    {
        shopItems = items;
        this.services = services;
        if (services is not { Vorn: var vorn, Preferences: var preferences })
            return;
        if (preferences.Text(QueuedIapKey) is { Length: > 0 } name && preferences.Int(QueuedIdKey) is >= 0 and int id)
            shopItemInQueue = new QueuedItem(id, name);

        // Saved separately, as the game's subclass overrides ToSaveData with its own record.
        saves.AddSaveable(new BaseRecord(this));
        var record = saves.GetSaveDataByKey(Tag)?.Data;
        currentPurchaserType = record.IsAbsent() ? vorn.GetPurchaserType() : (PurchaserType)record[PurchaserTypeKey].AsInt();
        CheckPurchaserType();

        currentDay = DateUtils.SecondsToFullDays(services.TotalTime()) + 1;
        for (var day = Math.Max(record?[DayKey].AsInt() ?? 0, currentDay - MaxMissedDays); day < currentDay; day++)
            services.Analytics?.DayHardCurrency(day.ToString(CultureInfo.InvariantCulture), hardCurrency?.ToValueString());

        OpenStore(vorn, items).Forget();
    }

    /// <returns>The new currency, or the existing one if the id is taken.</returns>
    protected ShopCurrency CreateCurrency(
        int id, IProtectedVariable value, string nameForAnalytics, bool alwaysSendAnalytics, bool isHard)
    {
        var currency = new ShopCurrency(this, value, nameForAnalytics, alwaysSendAnalytics);
        if (!currencies.TryAdd(id, currency))
            Logger.Warning(Tag, "Currency with such id is already exists!");
        else if (isHard && hardCurrency != null)
            Logger.Warning(Tag, "Hard currency already exists!");
        else if (isHard)
            hardCurrency = currency;
        return currencies[id];
    }

    /// <summary>Must grant what the player has paid for. The game is saved right afterwards.</summary>
    /// <param name="item">Null if no item sells the product.</param>
    protected abstract void ShopItemPurchased(VornShopItem? item);

    /// <summary>Must grant this permanent item or subscription if the save lacks it. Most saves have it already.</summary>
    protected abstract void ShopItemRestored(VornShopItem item);

    protected abstract void ShopItemCanceled(VornShopItem? item);

    protected abstract void ShopItemFailed(VornShopItem? item);

    /// <summary>Called when the store is open and has sent its prices. Never called in a run without the backend.</summary>
    protected virtual void VornInitFinish() { }

    private SaveData ToBaseRecord() =>
        new(Tag, JSONNode.Of((DayKey, currentDay), (PurchaserTypeKey, (int)currentPurchaserType)));

    private void Remember(QueuedItem item)
    {
        services!.Preferences.Set(QueuedIapKey, item.IapName);
        services.Preferences.Set(QueuedIdKey, item.Id);
    }

    private async Task OpenStore(VornFeature vorn, VornShopItem[] items)
    {
        if (!(await vorn.InitializePurchases([.. items])).Succeeded)
            return;
        vorn.SetGlobalPurchaseObserver(new PurchasesGlobalHandler(OnSucceeded, (name, _, _, _) => OnCanceled(name), OnFailed));
        // Done even if the backend can't be reached, as the player has already paid.
        vorn.ProcessPendingProducts((name, _, _, _) => Complete(name).Forget());
        RestorePurchases();
        UpdatePurchaseItemsPrices();
        if (!vorn.NoInternetConection)
            VornInitFinish();

        async Task Complete(string name)
        {
            if (FindShopItemByIapName(name) is { } item && await vorn.CompletePendingPurchase(item) is { Failure: { } failure })
                Logger.Warning(Tag, failure.Message);
        }
    }

    private async Task<bool> OnSucceeded(string name)
    {
        Logger.Log(Tag, $"Succeded global: {name}");
        var item = FindShopItemByIapName(name);
        var queued = shopItemInQueue;
        services!.Analytics?.PurchaseSucceded(item);
        CheckPurchaserType();
        ShopItemPurchased(item);
        if (item != null)
            services.Vorn.AddPurchase(item.DollarEquivalent);
        var isSaved = await saves.SaveAndWait(SavePriority.Important);
        // Remembers the item until the purchase is saved: if saving fails, the store reports the purchase again.
        if (isSaved && ReferenceEquals(queued, shopItemInQueue))
            Remember(new QueuedItem(NoItem, ""));
        return isSaved;
    }

    private void OnCanceled(string name)
    {
        Logger.Log(Tag, $"Canceled global: {name}");
        ShopItemCanceled(FindShopItemByIapName(name));
    }

    private void OnFailed(string name, FailCode code, string? message, string? receipt)
    {
        services!.Notifications.ShowNotification(new Notification(NotificationType.Warning, Texts.KrgcInitErrorTitle));
        Logger.Log(Tag, $"Failed global: {name}; Code: {code}");
        var item = FindShopItemByIapName(name);
        services.Analytics?.PurchaseFailed(item, code, message, receipt);
        ShopItemFailed(item);
    }

    private sealed record QueuedItem(int Id, string IapName);

    private sealed class BaseRecord(VornShoppingManager shop) : ISaveable
    {
        public SaveData ToSaveData() => shop.ToBaseRecord();
    }
}
