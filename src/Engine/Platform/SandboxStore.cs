using System.Globalization;
using System.Text.Json;

namespace Tarrowind.Engine.Platform;

/// <summary>
/// A store for trying out purchases: it takes no money, shows the game's own prices in dollars, and signs no receipts. It
/// remembers purchases, and which ones are not confirmed yet.
/// </summary>
public sealed class SandboxStore : IStore
{
    private const string File = "store.json";

    private readonly DataFolder folder;
    private Till till;
    private IReadOnlyList<StoreProduct> products = [];

    public SandboxStore(DataFolder folder)
    {
        this.folder = folder;
        till = folder.ReadJson<Till>(File) ?? new Till([], []);
    }

    public event Action<Purchase>? Paid;

    public event Action<string, PurchaseFault>? Failed;

    /// <summary>Asks the player whether to buy. Returns null for yes. If not set, the answer is always yes.</summary>
    public Func<StoreProduct, Task<PurchaseFault?>> Ask { get; set; } = static _ => Task.FromResult<PurchaseFault?>(null);

    public async Task<Reply<IReadOnlyList<StoreOffer>>> Open(IReadOnlyList<StoreProduct> products)
    {
        await Task.Yield();
        this.products = products;
        ReportUnconfirmed().Forget();
        return new Reply<IReadOnlyList<StoreOffer>>([.. products.Select(Offer)]);
    }

    public bool Owns(string product) => till.Owned.Contains(product);

    public void Buy(string product, string? replaced = null) => Sell(product, replaced).Forget();

    public void Confirm(string transaction)
    {
        if (till.Unconfirmed.RemoveAll(purchase => purchase.Transaction == transaction) > 0)
            folder.WriteJson(File, till);
    }

    private async Task Sell(string product, string? replaced)
    {
        await Task.Yield();
        var wanted = products.FirstOrDefault(other => other.Name == product);
        PurchaseFault? fault = wanted == null ? PurchaseFault.Unavailable
            : Owns(product) ? PurchaseFault.AlreadyOwned
            : await Ask(wanted);
        var purchase = new Purchase(product, Guid.NewGuid().ToString("N"), "");
        purchase = purchase with { Receipt = ReceiptFor(purchase), IsTest = true };
        if (fault == null && !Book(purchase, wanted!.Kind, replaced))
            fault = PurchaseFault.Declined;
        if (fault is { } why)
            Failed?.Invoke(product, why);
        else
            Paid?.Invoke(purchase);
    }

    /// <returns>
    /// Whether the purchase is on disk. If not, it would be forgotten when the program ends, so it is not sold.
    /// </returns>
    private bool Book(Purchase purchase, ProductKind kind, string? replaced)
    {
        var owned = till.Owned.Where(product => product != replaced).ToHashSet();
        if (kind != ProductKind.Consumable)
            owned.Add(purchase.Product);
        var next = new Till(owned, [.. till.Unconfirmed, purchase]);
        var isWritten = folder.WriteJson(File, next);
        if (isWritten)
            till = next;
        return isWritten;
    }

    private async Task ReportUnconfirmed()
    {
        // Open's reply comes first.
        await Task.Yield();
        foreach (var purchase in till.Unconfirmed.ToArray())
            Paid?.Invoke(purchase);
    }

    private static StoreOffer Offer(StoreProduct product) =>
        new(product, "USD", "$" + product.Price.ToString("0.00", CultureInfo.InvariantCulture))
        {
            SubscriptionDetails = product.Kind != ProductKind.Subscription ? null : JsonSerializer.Serialize(new
            {
                subscriptionPeriod = "P1M",
                freeTrialPeriod = "",
                introductoryPriceCycles = 0,
                introductoryPriceAmountMicros = 0,
                price_currency_code = "USD",
            }),
        };

    /// <summary>JSON nested in JSON strings, as the mobile stores write receipts.</summary>
    private static string ReceiptFor(Purchase purchase) => JsonSerializer.Serialize(new
    {
        Payload = JsonSerializer.Serialize(new
        {
            json = JsonSerializer.Serialize(new { orderId = purchase.Transaction, productId = purchase.Product }),
            signature = "",
        }),
    });
}

internal sealed record Till(HashSet<string> Owned, List<Purchase> Unconfirmed);
