/*
 * Sells the shop's items through the platform's store and carries each purchase to a grant, a save
 * and a confirmation. Initialize comes first, as it sets the items; OpenStore then subscribes to
 * the store's events and fills the offers that buying and restoring need. PurchaseItem leaves a
 * handler and waits for it. ProcessPurchase gives a paid purchase to its handler, or keeps it in
 * pendingProducts until CompletePendingPurchase. Both ways end in Complete, which records the
 * transaction, calls GlobalHandler and confirms after the save.
 */
using Tarrowind.GameCore.Backend.Purchases;
using Tarrowind.Vorn.Saving;
using Save = Tarrowind.Vorn.Saving.Save;

namespace Tarrowind.Vorn.Modules.Purchases;

/// <summary>
/// Sells through the platform's store, and grants each purchase exactly once, even if the game is killed in between. The store
/// reports a purchase at every start until the game confirms it, which happens after saving. The save also lists the granted
/// transactions. If the store reports one of them again, the game only confirms it.
/// </summary>
internal sealed class StorePurchasesModule(PlatformServices platform, NotificationsFeature notifications) : Module, ISavable
{
    /// <summary>Limit for <see cref="Granted"/>: far more than can be unconfirmed at one time.</summary>
    private const int RememberedTransactions = 32;

    /// <summary>The callers waiting for a purchase.</summary>
    private readonly List<PurchaseItemHandler> purchaseHandlers = [];

    /// <summary>Purchases paid while no caller was waiting, mostly in an earlier session.</summary>
    private readonly List<Purchase> pendingProducts = [];

    /// <summary>Transactions granted in this run. <see cref="Complete"/> confirms them when they are saved on the disk.</summary>
    private readonly HashSet<string> completed = [];

    private IStore? store;
    private PurchaseVornItem[]? items;
    /// <summary>
    /// Null until the store has opened, which is how the other methods test for an open store.
    /// </summary>
    private IReadOnlyList<StoreOffer>? offers;
    private Task<Reply<Null>>? opening;
    /// <summary>
    /// Set by ProcessPendingProducts and kept, so that purchases which arrive later without a
    /// caller are reported too.
    /// </summary>
    private PurchasesGlobalBlock? onPending;

    /// <summary>Completes when the store opens, after any number of failed attempts.</summary>
    private TaskCompletionSource<Reply<Null>> initialized = new();

    public override string Abbreviation => "i";

    public override ModuleState ModuleState { get; } = new() { IsActive = true };

    /// <summary>
    /// Must be set before purchases are completed, as its OnSuccess does the granting and saving.
    /// </summary>
    public PurchasesGlobalHandler? GlobalHandler { get; set; }

    /// <summary>The last transactions granted, oldest first. Stored in the game's save.</summary>
    public List<string> Granted { get; set; } = [];

    public Task<Reply<Null>> Initialize(PurchaseVornItem[] sold)
    {
        Logger.LogMessage("Initializing purchases...");
        items = sold;
        // A completed source cannot be used again. One that is still waiting is kept, so that
        // earlier callers get their answer too.
        if (initialized.Task.IsCompleted)
            initialized = new();
        // A failed attempt leaves the returned task waiting. GetProductsInfo and PurchaseItem try
        // again, and the attempt that succeeds completes it.
        Open().Forget();
        return initialized.Task;
    }

    /// <summary>Fills the items with the store's prices and titles.</summary>
    public async Task<Reply<PurchaseVornItem[]>> GetProductsInfo()
    {
        if (offers == null && !(await Open()).Succeeded)
            return Failure.Unknown;
        // The items are set by now, since OpenStore fails without them. An item without an offer
        // keeps its configured price.
        foreach (var item in items!)
            if (OfferOf(item) is { } offer)
                item.Update(offer.Currency, offer.PriceText, offer.Product.Title, SubscriptionOf(offer));
        return items;
    }

    /// <returns>Null if the player cancelled.</returns>
    public async Task<Reply<PurchaseAnswer?>> PurchaseItem(PurchaseVornItem item)
    {
        // The purchase is not resumed when the store opens: the new attempt only lets the player
        // try again later.
        if (offers == null)
        {
            notifications.ShowNotification(new Notification(NotificationType.Warning, Texts.KrgcShopErrorOffline));
            Open().Forget();
            return Failure.Unknown;
        }

        if (OfferOf(item) is not { Product: var product })
            return FailCode.FailedPurchase.Because($"There is no active and available product with: {item.IapName}");

        var handler = new PurchaseItemHandler(item.IapName);
        // Added before Buy, so that a result reported during that call already finds its handler.
        purchaseHandlers.Add(handler);
        var replaced = product.Kind == ProductKind.Subscription ? RunningSubscriptionBeside(product) : null;
        if (replaced != null)
            Logger.LogMessage($"Old subscription found: {replaced}");
        store!.Buy(product.Name, replaced);
        // Completed by Complete or OnPurchaseFailed. A success may arrive before the save has
        // finished.
        return await handler.Outcome.Task;
    }

    public void ProcessPendingProducts(PurchasesGlobalBlock report)
    {
        onPending = report;
        // Loops over a copy, as the report may lead to CompletePendingPurchase, which removes from
        // the list.
        foreach (var purchase in pendingProducts.ToArray())
            report(IapNameOf(purchase.Product));
    }

    /// <summary>
    /// Completes one purchase per call, the oldest of the item's product. Success doesn't promise a
    /// finished save: if saving fails, the purchase merely stays unconfirmed.
    /// </summary>
    public async Task<Reply<Null>> CompletePendingPurchase(PurchaseVornItem item)
    {
        if (pendingProducts.Find(purchase => purchase.Product == item.PlatformInAppName) is not { } pending)
            return FailCode.Common.Because("There is no Product with the same product_id");
        // Complete puts the transaction into completed before it first waits, so a repeated report
        // is still recognised after this removal.
        pendingProducts.Remove(pending);
        await Complete(pending, null);
        return Null.Value;
    }

    /// <returns>The permanent items and subscriptions that the player owns. Fails while the store isn't open.</returns>
    public Reply<PurchaseVornItem[]> RestorePurchases()
    {
        Logger.LogMessage("Restoring purchases...");
        if (offers == null)
        {
            Logger.LogMessage("Restoration failed.");
            return FailCode.PurchaseRestorationFailed.Because("Failed to restore purchases.");
        }

        // Consumables are left out, as they are used up rather than owned. If two items share an
        // owned product, both are returned.
        var owned = Array.FindAll(items!,
            item => OfferOf(item) is { Product: { Kind: not ProductKind.Consumable, Name: var name } } && store!.Owns(name));
        Logger.LogMessage(owned.Length > 0 ? "Restoration Success" : "There is nothing to restore.");
        return owned;
    }

    public Save ToSave() => new("purchases_state", ModuleState.EncodeData().ToString());

    /// <summary>
    /// Returns null for other kinds of product and for missing or unreadable details, so the price
    /// and title can still be updated.
    /// </summary>
    private static SubscriptionAdditionalInfo? SubscriptionOf(StoreOffer offer)
    {
        if (offer is not { Product.Kind: ProductKind.Subscription, SubscriptionDetails: { } text })
            return null;
        if (!JSONNode.TryParse(text, out var details) || !details.IsObject)
        {
            GameCore.Logger.Exception($"The store's details of {offer.Product.Name} cannot be read.");
            return null;
        }

        // The price comes in millionths of the currency unit: 4990000 becomes 4.99.
        return new SubscriptionAdditionalInfo(
            details["subscriptionPeriod"].TextOr(""), details["freeTrialPeriod"].TextOr(""),
            details["introductoryPriceCycles"].AsInt(), details["introductoryPriceAmountMicros"].AsDouble() / 1_000_000,
            details["price_currency_code"].TextOr(""));
    }

    /// <summary>Reads the purchase's receipt: JSON that contains more JSON as text.</summary>
    private static AndroidPurchaseAnswer AnswerOf(Purchase purchase)
    {
        JSONNode.TryParse(purchase.Receipt, out var receipt);
        // The inner JSON is passed on as text, because the signature belongs to that exact text.
        JSONNode.TryParse(receipt["Payload"].Text ?? "", out var payload);
        return new AndroidPurchaseAnswer(
            payload["signature"].Text ?? "", payload["json"].Text ?? "", purchase.Transaction, purchase.IsTest);
    }

    /// <summary>Opens the store. Calls made while it is opening share the same attempt.</summary>
    private Task<Reply<Null>> Open() => opening is { IsCompleted: false } ? opening : opening = OpenStore();

    private async Task<Reply<Null>> OpenStore()
    {
        if (items == null)
            return Failure.Unknown;
        // Done only at the first attempt: subscribing again at a retry would handle each purchase
        // twice. It comes before Open, so that purchases reported while the store opens are not
        // missed.
        if (store == null)
        {
            store = platform.Store;
            store.Paid += ProcessPurchase;
            store.Failed += OnPurchaseFailed;
        }

        // Several items may sell one product, but the store gets it once, with the first item's
        // title and price. The cast needs ProductKind to have the same numbers as the item's Type.
        var reply = await store.Open(
        [
            .. items.DistinctBy(static item => item.PlatformInAppName).Select(static item =>
                new StoreProduct(item.PlatformInAppName, (ProductKind)item.Type, item.Title, (decimal)item.DollarEquivalent)),
        ]);
        if (!reply.Succeeded)
        {
            var message = $"Purchases module failed to initialize: {reply.Message}";
            Logger.LogMessage(message);
            return FailCode.PurchasesModuleNotInitialized.Because(message);
        }

        Logger.LogMessage("Purchases initialized.");
        // Set before the task completes, because waiting callers may continue inside TrySetResult
        // and use the offers at once.
        offers = reply.Value;
        initialized.TrySetResult(Null.Value);
        return Null.Value;
    }

    /// <summary>
    /// Callers must check first that offers is set.
    /// </summary>
    private StoreOffer? OfferOf(PurchaseVornItem item) =>
        offers!.FirstOrDefault(offer => offer.Product.Name == item.PlatformInAppName);

    /// <summary>
    /// A product that no item sells keeps its store name, so its purchase can still be logged and
    /// reported.
    /// </summary>
    private string IapNameOf(string product) => Array.Find(items!, item => item.PlatformInAppName == product)?.IapName ?? product;

    private string? RunningSubscriptionBeside(StoreProduct wanted) => offers!.Select(static offer => offer.Product)
        .FirstOrDefault(other => other.Kind == ProductKind.Subscription && other != wanted && store!.Owns(other.Name))?.Name;

    /// <summary>
    /// Callers waiting for the same product are served in order, one result each. If nobody waits,
    /// Remove gets null, which changes nothing, and null is returned.
    /// </summary>
    private PurchaseItemHandler? TakeHandler(string iapName)
    {
        var handler = purchaseHandlers.Find(waiting => waiting.IapName == iapName);
        purchaseHandlers.Remove(handler!);
        return handler;
    }

    private void ProcessPurchase(Purchase purchase)
    {
        var iapName = IapNameOf(purchase.Product);
        Logger.LogMessage($"Processing purchase: {iapName} transaction: {purchase.Transaction}");
        // Must come before the test of Granted. Complete adds a transaction to both collections,
        // so the other order would confirm a repeated purchase before its save has reached the
        // disk.
        if (completed.Contains(purchase.Transaction)
            || pendingProducts.Exists(other => other.Transaction == purchase.Transaction))
            return;
        // Granted in an earlier run and read back from the save, so only the confirmation is
        // missing.
        if (Granted.Contains(purchase.Transaction))
            store!.Confirm(purchase.Transaction);
        else if (TakeHandler(iapName) is { } handler)
            Complete(purchase, handler).Forget();
        else
        {
            Logger.LogMessage($"Need to process pending iap: {iapName}");
            // Added before the report, so that CompletePendingPurchase can find it when called
            // from there.
            pendingProducts.Add(purchase);
            onPending?.Invoke(iapName);
        }
    }

    private async Task Complete(Purchase purchase, PurchaseItemHandler? handler)
    {
        // Recorded before the grant, as the save must include the transaction.
        completed.Add(purchase.Transaction);
        // With 32 transactions remembered, a 33rd drops the oldest.
        Granted = [.. Granted.Append(purchase.Transaction).TakeLast(RememberedTransactions)];
        var iapName = IapNameOf(purchase.Product);
        Logger.LogMessage($"Global success {iapName}");
        // Runs OnSuccess up to its first wait. VornShoppingManager grants the item in that part,
        // so the caller below is answered after the grant but perhaps before the save.
        var saving = GlobalHandler?.OnSuccess(iapName);
        handler?.Outcome.SetResult(AnswerOf(purchase));
        // If the save fails, the store keeps the purchase and reports it at the next start, when
        // the save on the disk doesn't list it and it is granted again.
        if (saving == null || await saving)
            store!.Confirm(purchase.Transaction);
    }

    private void OnPurchaseFailed(string product, PurchaseFault reason)
    {
        var iapName = IapNameOf(product);
        Logger.LogMessage($"Purchase {iapName} failed with reason: {reason}");
        var handler = TakeHandler(iapName);
        if (reason == PurchaseFault.Cancelled)
        {
            Logger.LogMessage($"Global cancel {iapName}");
            GlobalHandler?.OnCancel(iapName);
            // A cancellation is a successful reply without an answer, which PurchaseShopItem turns
            // into false.
            handler?.Outcome.SetResult(new(null));
        }
        else
        {
            var message = $"Failed with reason {reason}";
            Logger.LogMessage($"Global failed {iapName} {message}");
            GlobalHandler?.OnFail(iapName, FailCode.FailedPurchase, message);
            handler?.Outcome.SetResult(FailCode.FailedPurchase.Because($"Failed with reason: {reason}"));
        }
    }

    private sealed record PurchaseItemHandler(string IapName)
    {
        /// <summary>
        /// Each handler has its own source, so two records for the same product are not equal and
        /// Remove takes out the right one.
        /// </summary>
        public TaskCompletionSource<Reply<PurchaseAnswer?>> Outcome { get; } = new();
    }
}
