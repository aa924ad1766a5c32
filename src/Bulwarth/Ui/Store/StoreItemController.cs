/*
 * Shows one ShopItem and sells it, for crystals or for real money depending on its crystalsPrice.
 * The constructor lays out everything that stays the same, while UpdateViews fills in amount and
 * prices, called by PriceUpdating when the pack appears and when its product is updated. A click
 * goes through the Till, which calls back only after a successful purchase in a store that is
 * still open; then the pack celebrates and tells the store.
 */
using Tarrowind.Bulwarth.UI.Store;
using Tarrowind.GameCore.Backend.Purchases;

namespace Tarrowind.Bulwarth.City.UI.Controllers.Store;

/// <summary>One pack of gold or crystals in its niche, with its price on the edge of the shelf.</summary>
public sealed class StoreItemController : Widget
{
    /// <summary>Height of the shelf's top above the lower edge.</summary>
    public const float ShelfHeight = 37;

    private static readonly Vector2 buttonSize = new(88, 32);

    private readonly ShoppingManager shopping;
    private readonly Picture icon;
    private readonly TextLine amount = new(Theme.Bright(17) with { OutlineWidth = 1.4f });
    private readonly FormerPrice fakePrice = new(11);
    private readonly Particles sparkles = new(Effects.Sparkles);
    /// <summary>
    /// Null until OnCreated, and afterwards too if the feature is absent; Celebrate then drops
    /// nothing.
    /// </summary>
    private DropItemSystem? drops;

    /// <param name="bought">Called when the pack has been bought.</param>
    /// <param name="refused">Called when the player has too few crystals.</param>
    public StoreItemController(ShopItem item, ShoppingManager shopping, Till till, Action bought, Action refused)
    {
        // Must be set first, as IsGold reads it and already decides the size below.
        Item = item;
        this.shopping = shopping;
        Size = new Vector2(IsGold ? 144 : 108, 130);
        Components = [new PriceUpdating(item, UpdateViews)];
        var middle = Width / 2;
        // A pack without a configured picture gets the default sprite instead of failing.
        icon = new Picture(StoreItemViewConfig.Sprite(item.id) ?? default)
        {
            StandsOnOrigin = true, Components = [new Bouncing(0)],
        }.At(middle, ShelfHeight);
        // A crystal price gives a button that watches the player's balance and calls refused if it
        // is too low. Otherwise it is a plain button, whose text stays empty until UpdateViews
        // sets the localized price.
        BuyButton = item.crystalsPrice > 0
            ? new CrystalButton(shopping.State, Buy, refused) { Cost = item.crystalsPrice, Size = buttonSize }
            : new Button(default, Buy) { Size = buttonSize };
        // Only a discounted pack shows a former price. The discount also wins over the "popular"
        // sign, which appears only at a profit of 0 or less. A profit of 0.25 gives a mark of 25
        // percent; at 0 the mark hides itself.
        fakePrice.Active = item.profit > 0;
        sparkles.Position = new Vector2(middle, 66);
        Children =
        [
            new Picture(IsGold ? Sprites.Store.NicheGold : Sprites.Store.NicheCrystals) { StandsOnOrigin = true }.At(middle, 130),
            new Widget
            {
                Size = new Vector2(Width - 10, 90), Clips = true,
                Children = [new Rays(Width + 10, 0.13f) { Position = new Vector2(0, -16) }],
            }.At(middle, ShelfHeight + 47),
            icon,
            new Row { Children = [new Picture(IsGold ? Sprites.Icons.Gold : Sprites.Icons.Crystal) { Width = 21 }, amount] }
                .At(middle, 114),
            Twinkling.Spark(Width * 0.82f, 92, 10, item.id * 0.29f),
            Twinkling.Spark(Width * 0.87f, 80, 6, item.id * 0.29f + 0.4f),
            BuyButton.At(middle, 16),
            fakePrice.At(middle + 30, 38),
            item is { popular: true, profit: <= 0 }
                ? Popular().At(middle, 37)
                : new SavingMark((int)(item.profit * 100), 36).At(IsGold ? 17 : 15, IsGold ? 108 : 88),
            sparkles,
        ];

        void Buy() => till.Buy(item, () =>
        {
            // Celebrates before reporting the purchase, because the report may close the store.
            Celebrate();
            bought();
        });
    }

    public ShopItem Item { get; }

    public FaceButton BuyButton { get; }

    private bool IsGold => Item.type == TypeShopItem.GoldPack;

    protected override void OnCreated() => drops = KRGC.Features.DropItemSystem();

    private static Picture Popular() => new(Sprites.Store.Popular)
    {
        Rotation = 4,
        Children = [new TextLine(Theme.Bright(9.6f) with { Drop = 0, Case = LetterCase.Upper }, Texts.Popular) { MaxWidth = 52 }],
    };

    /// <summary>Updates prices and amounts. Packs of gold grow with the player's progress.</summary>
    private void UpdateViews()
    {
        // Gold is calculated afresh each time, while crystals are a fixed number. The text of the
        // button is set only for real money, since a CrystalButton gets its price from Cost.
        amount.Text = AmountUtils.ToPrettyString(IsGold ? shopping.CalculateGoldForPack(Item) : Item.crystals);
        (BuyButton as Button)?.Text = Item.LocalizedPrice;
        // The discounted price is divided by what remains of the full one: 300 crystals at a
        // profit of 0.25 give 300 / 0.75 = 400. Real money uses the same factor on the localized
        // text. The profit must stay below 1, or the division has no sensible result.
        fakePrice.Price = Item.crystalsPrice > 0
            ? FormerPrice.Of(Item.crystalsPrice, Item.profit)
            : Item.ReplaceLocalizedPriceWithMultiplyer(1 / (1 - Item.profit));
    }

    private void Celebrate()
    {
        Stage.Sound.Play(Sounds.Reward);
        sparkles.Play();
        // Relies on the Bouncing component that the constructor gives the icon; without it this
        // line would throw.
        icon.Get<Bouncing>()!.Bounce(1);
        // The drop system gets a position on the screen, not one within this pack.
        var from = ToScreen(sparkles.Position);
        drops?.DropItem(IsGold ? new SoftCurrencyGameDropItemData(from) : new HardCurrencyGameDropItemData(from));
    }
}
