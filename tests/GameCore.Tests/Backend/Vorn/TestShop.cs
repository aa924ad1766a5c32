/*
 * A shop for backend tests that sends purchases through VornShoppingManager and keeps what comes
 * of them. The constructor registers the shop with the save manager, restores the balance,
 * initialises the base class and gives the host a short run. After that Buy starts a purchase, the
 * overrides take the outcome, and tests read Crystals, Answers and Restored. Reports can be handed
 * in as the analytics service and turns its calls into lines of text.
 */
using Tarrowind.GameCore.Backend.Purchases;
using Tarrowind.Vorn;
using Details = System.Collections.Generic.IReadOnlyDictionary<string, object?>;

namespace Tarrowind.GameCore.Tests.Backend.Vorn;

/// <summary>Sells as many crystals as an item's id says, and keeps its own entry in the save, as games do.</summary>
internal sealed class TestShop : VornShoppingManager
{
    private readonly ShopCurrency crystals;

    public TestShop(BackendGame game, Reports? reports = null) : base(KRGC.Features.Save().SaveManager)
    {
        var saves = KRGC.Features.Save().SaveManager;
        saves.AddSaveable(this);
        // Reads back the text that ToSaveData wrote under the same "shop" key, so both must change
        // together. Without an entry the parser is given null.
        crystals = CreateCurrency(1, PDouble.Parse(saves.GetSaveDataByKey("shop")?.Data.Text), "crystals", true, isHard: true);
        Init(Items, ShopServices.From(KRGC.Features, game.Host.Stage.Platform)! with { Analytics = reports });
        // Gives the host some running time before the constructor returns, so that what Init
        // leaves to the loop can go on before a test buys.
        game.Host.Run(0.2f);
    }

    /// <summary>The first two share one product of the store; the last two are subscriptions.</summary>
    public VornShopItem[] Items { get; } = [Item(10, "gems", 0), Item(40, "gems", 0), Item(1, "month", 2), Item(12, "year", 2)];

    public double Crystals => crystals.GetValue<PDouble>().Value;

    /// <summary>How the purchases have ended.</summary>
    public List<string> Answers { get; } = [];

    public List<string> Restored { get; } = [];

    public Action? Granting { get; set; }

    /// <summary>
    /// Returns to the caller at the first await that has to wait, so the answer appears in Answers
    /// only after the host has run on. An unknown id passes null to the purchase.
    /// </summary>
    public async void Buy(int id)
    {
        var purchase = await PurchaseShopItem(Array.Find(Items, item => item.id == id));
        // Failure is matched first. Trim drops the trailing space when the message is null or
        // empty, leaving the code alone.
        Answers.Add(purchase switch
        {
            { Failure: var (code, message) } => $"{code} {message}".Trim(),
            { Value: true } => "bought",
            _ => "cancelled",
        });
    }

    public override SaveData ToSaveData() => new("shop", crystals.ToString());

    protected override void ShopItemPurchased(VornShopItem? item)
    {
        // Item 40 adds 40 crystals, and the subscription with id 12 adds 12. Granting runs after
        // the balance has changed, so its callback already sees the new amount.
        crystals.AddValue(new PDouble(item!.id));
        Granting?.Invoke();
    }

    protected override void ShopItemRestored(VornShopItem item) => Restored.Add(item.IapName);

    protected override void ShopItemCanceled(VornShopItem? item) { }

    protected override void ShopItemFailed(VornShopItem? item) { }

    private static VornShopItem Item(int id, string product, int type) => new(JSONNode.Parse($$"""
        {"id":{{id}},"name":"{{product}}","iap":"{{product}}","product_type":{{type}},"equivalent":5,"default_price":"?"}
        """));

    internal sealed class Reports : List<string>, IShopAnalytics
    {
        public void SendEvent(string name) => Add(name);

        /// <summary>
        /// The amount is scaled and rounded to whole cents, so 4.99 is logged as "499 cents".
        /// </summary>
        public void Purchase(string productId, double amount, string? currentHardCurrency, string typeOfPurchaser,
            Details? additionalInformation, VornShopItem shopItem, PurchaseAnswer answer) =>
            Add($"{typeOfPurchaser} pays {amount * 100:0} cents, has {currentHardCurrency}, sandbox {answer.isSandbox}");

        public void PurchaseSucceded(VornShopItem? shopItem) => Add($"{shopItem?.id} succeeded");

        public void PurchaseFailed(VornShopItem? shopItem, FailCode errorCode, string? errorMessage, string? receipt) =>
            Add($"{shopItem?.id} {errorCode}");

        public void DayHardCurrency(string day, string? amount) => Add($"day {day}");

        public void AddCurrency(string name, string current, string amount, Details? more) => Add($"{current} + {amount} {name}");

        public void SpendCurrency(string name, string current, string amount, Details? more) =>
            Add($"{current} - {amount} {name}");

        public void ReplaceCurrency(string name, string current, string amount, Details? more) =>
            Add($"{current} = {amount} {name}");
    }
}
