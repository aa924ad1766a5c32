/*
 * Builds the widgets of the store: the stall with its three tabs, the shelves of packs, the plate
 * that says what the player lacks, and the bells of the boosters. The constructor calls Shelf,
 * ShortOfPlate and BoosterBell first and Stall last, since Stall puts their results into the tabs.
 * Purchases on a shelf report back to CheckEnough, and refusals for lack of crystals to
 * ShowCrystals.
 */
using Tarrowind.Bulwarth.City.UI.Controllers.Store;
using Tarrowind.Bulwarth.City.UI.Views;

namespace Tarrowind.Bulwarth.City.UI.Controllers.Screens;

public sealed partial class StoreAlertController
{
    /// <summary>
    /// Show also uses the shelves' heights, to put the plate in the place of the shelf that it
    /// hides.
    /// </summary>
    private const float ShelfMiddle = 403, UpperShelf = 226, LowerShelf = 92, BellDistance = 86.6f;

    /// <summary>
    /// Needs goldShelf, crystalShelf, subtitleRoot and Boosters to be set already. The sign of the
    /// boosters is handed out because Show hides it while the player lacks a currency.
    /// </summary>
    private Room Stall(out StoreTabButton boostersSign)
    {
        var gold = new Plate(Sprites.Icons.Gold) { Width = 84 };
        var crystals = new Plate(Sprites.Icons.Crystal) { Width = 72 };
        var subsTab = new SubscriptionTabController(world.Shopping, till);
        var currencyTab = new Widget { Anchor = Anchor.Fill, Children = [goldShelf, crystalShelf, subtitleRoot] };
        var boostersTab = new Widget
        {
            Anchor = Anchor.Fill, Children = [Room.Layer(Sprites.Store.Oddments), Room.Layer(Sprites.Store.Cabinet), .. Boosters],
        };
        // The order is the order of drawing, from back to front: the merchant stands between stall
        // and counter, and the loader comes last to cover everything while a purchase runs.
        return new Room(Texts.StoreTitle, Hide,
        [
            Room.Layer(Sprites.Store.Stall),
            merchant,
            Room.Layer(Sprites.Store.Counter),
            subsTab,
            currencyTab,
            boostersTab,
            // In the order of TabType.
            new StoreTabButton(Sprites.Icons.Crown, Texts.StoreTabSub) { Group = tabs, Page = subsTab }.At(106, 270),
            new StoreTabButton(Sprites.Icons.Gold, Texts.StoreTabCurrency) { Group = tabs, Page = currencyTab }.At(106, 230),
            boostersSign = new StoreTabButton(Sprites.Icons.Bolt, Texts.StoreTabBoosters) { Group = tabs, Page = boostersTab }
                .At(106, 190),
            Room.Layer(Sprites.Store.Awning),
            gold.At(100, 331),
            crystals.At(190, 331),
            loader,
        ])
        {
            Components = [new CurrencyController(gold, crystals, world.Shopping.State)],
        };
    }

    /// <summary>
    /// Holds the packs of one kind that the shop lists at construction. Subscriptions are left out,
    /// as they have their own tab. Each pack passes on the shelf's kind when bought, because
    /// CheckEnough treats crystals differently from gold for a player who lacks gold.
    /// </summary>
    private Widget Shelf(TypeShopItem kind, float y) => new Widget
    {
        Size = new Vector2(442, 130),
        Children =
        [
            new Picture(Sprites.Store.Shelf) { StandsOnOrigin = true }.At(0, StoreItemController.ShelfHeight),
            new Row
            {
                Children =
                [
                    .. world.Shopping.ShopItems.Where(item => item.type == kind && !item.isSubscription)
                        .Select(item =>
                            new StoreItemController(item, world.Shopping, till, () => CheckEnough(kind), ShowCrystals)),
                ],
            },
        ],
    }.At(ShelfMiddle, y);

    /// <summary>
    /// Starts without icon, amount and currency name; Show fills them in and decides whether the
    /// plate is visible.
    /// </summary>
    private Row ShortOfPlate() => new()
    {
        Background = Sprites.Store.ShortOf, Height = 44, Spacing = Theme.Gap, Padding = new Insets(12, 0, 22, 1),
        Children = [shortIcon, new TextLine(shortStyle, Texts.StoreNotEnough), shortOf, currency],
    };

    /// <summary>
    /// The distance from the middle is counted in bells and may be a fraction. Three boosters get
    /// -1, 0 and 1, which puts them at 316.4, 403 and 489.6; two get -0.5 and 0.5, at 359.7 and
    /// 446.3.
    /// </summary>
    private BoosterStoreItemController BoosterBell(BoosterType booster, float fromMiddle) =>
        new BoosterStoreItemController(booster, world, till, () => boosterInfoScreen.Open(booster), ShowCrystals)
            .At(ShelfMiddle + fromMiddle * BellDistance, 136);
}
