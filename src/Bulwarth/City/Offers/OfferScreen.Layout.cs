/*
 * Builds the content of the offer screen: the chest on the left, and texts, cards and price on the
 * right. Treasury turns the reward into one array of items, from which Chest fills the chest and
 * Cards makes the explained cards, while Prices makes the button and the former price. It reads
 * offersBase and sets BuyOfferButton and timer, so Show must choose the offer first and may touch
 * the button only afterwards.
 */
using Tarrowind.Bulwarth.UI.Store;
using Tarrowind.GameCore.Backend.Purchases;

namespace Tarrowind.Bulwarth.City.UI.Controllers.Screens;

public sealed partial class OfferScreen
{
    /// <summary>
    /// More items than this switch the screen to its crowded layout, with smaller cards and the
    /// former price beside the button instead of above it.
    /// </summary>
    private const int CardsInRow = 3;
    private const float Right = 456, ChestX = 186, ChestY = 71;

    /// <summary>Position and tilt of each thing in the chest. The first is in the middle.</summary>
    private static readonly (float X, float Y, float Turn)[] placesInChest =
        [(0, 132, 0), (-42, 118, 16), (42, 118, -14), (-22, 100, 8), (24, 100, -8)];

    private Room Treasury(RewardBase reward)
    {
        // Made into an array because the items are counted and then used for both chest and cards.
        var rewards = OfferReward.In(reward, world.Shopping, world.Config).ToArray();
        var isCrowded = rewards.Length > CardsInRow;
        var subtitle = Theme.Bright(14.5f) with { Color = Theme.Cream, Drop = 0, Spacing = 0 };
        var (buy, oldPrice) = Prices(reward);
        BuyOfferButton = buy;
        buy.Size = isCrowded ? new Vector2(160, 52) : new Vector2(180, 58);
        // Without a saving the former price would equal the current one, so it is hidden.
        oldPrice.Active = offersBase.profit > 0;
        var room = new Room(Phrase.Of(offersBase.name), Hide,
        [
            Room.Layer(Sprites.Offer.Treasury),
            new Rays(250, 0.3f).At(ChestX, 190),
            .. Chest(reward, rewards),
            new SavingMark(offersBase.profit, 70) { Components = [new Hovering(2, 0.5f)] }.At(276, 250),
            new Column
            {
                Spacing = 4,
                Children =
                [
                    new TextLine(subtitle, Phrase.Of(offersBase.description)) { MaxWidth = 256 },
                    // Warns players before they buy the same artifact again, which is of no use.
                    new TextLine(subtitle, Texts.ArtifactOwned)
                    {
                        Active = reward.artifacts.Any(entry => world.Artifacts.OwnedCount(entry.id) > 0),
                    },
                    timer = new Countdown(letters: 13, Theme.Gold, Texts.OfferTimeLeft),
                ],
            }.At(Right, 287),
            Cards(rewards, new Vector2(86, isCrowded ? 78 : 118)).At(Right, isCrowded ? 174 : 189),
            isCrowded ? buy.At(Right + 22, 58) : buy.At(Right, 64),
            isCrowded ? oldPrice.At(Right - 96, 60) : oldPrice.At(Right, 109),
            loader,
        ]);
        room.Ribbon.Background = Sprites.Kit.RibbonGold;
        return room;
    }

    private (FaceButton Buy, FormerPrice Former) Prices(RewardBase reward)
    {
        // The profit is a percentage: 60 becomes 0.6.
        var saved = offersBase.profit / 100f;
        if (offersBase.type == OfferType.SubByCrystals)
        {
            var price = offersBase.crytalsPrice;
            return (
                new CrystalButton(world.Shopping.State, OnBuyOfferButtonClick, () => this.GoToStore(price, CurrencyType.Crystals))
                {
                    Cost = price,
                },
                new FormerPrice(14, Sprites.Icons.Crystal) { Price = FormerPrice.Of(price, saved) });
        }

        var buy = new Button(default, OnBuyOfferButtonClick);
        var former = new FormerPrice(14);
        // The button gets its text only from this item's price; with no item found, both prices
        // stay empty.
        if (world.Shopping.FindOfferItem(reward) is { } item)
        {
            buy.AddComponent(new PriceUpdating(item, () =>
            {
                buy.Text = item.LocalizedPrice;
                // Works back from the reduced price. With 60% saved the factor is 1 / (1 - 0.6) =
                // 2.5, so a price of 4 had been 10. This needs a profit below 100.
                former.Price = item.ReplaceLocalizedPriceWithMultiplyer(1 / (1 - saved));
            }));
        }

        return (buy, former);
    }

    /// <summary>
    /// Five items make a row of three and a row of two. Two rows of 78 with the gap of 8 are 164
    /// high, against 118 for a single row.
    /// </summary>
    private Column Cards(OfferReward[] rewards, Vector2 size) => new()
    {
        Spacing = 8,
        Children =
        [
            .. rewards.Chunk(CardsInRow).Select(row => new Row
            {
                Spacing = 7, Children = [.. row.Select(reward => new OfferRewardItem(reward, size, () => ShowHint(reward)))],
            }),
        ],
    };

    private static SceneObject[] Chest(RewardBase reward, OfferReward[] rewards)
    {
        // Gold is left out because it appears as the heap that fills the chest. Zip below stops at
        // the shorter list, so surplus things appear only as cards: six things get the four side
        // places, seven get all five.
        var things = rewards.Where(static thing => thing.Icon != Sprites.Wares.Large.Gold).ToArray();
        // An even number of things leaves the middle free.
        var places = placesInChest.Skip(things.Length % 2 == 0 ? 1 : 0);
        // Without the heap of gold the things lie 12 deeper, on the straw.
        var sunk = reward.goldFactor > 0 ? 0 : 12;
        // The order matters: the things must come after lid and filling but before the front of
        // the chest, which hides their lower parts.
        return
        [
            Piece(Sprites.Offer.Lid),
            Piece(reward.goldFactor > 0 ? Sprites.Offer.Gold : Sprites.Offer.Straw),
            .. things.Zip(places, (thing, place) => new Picture(thing.Icon)
            {
                Width = 54, Rotation = place.Turn, Components = [new Hovering(2.5f, place.X / 100)],
            }.At(ChestX + place.X, ChestY + place.Y - sunk)),
            Piece(Sprites.Offer.Chest),
            Twinkling.Spark(128, 254, 16, 0),
            Twinkling.Spark(214, 262, 18, 0.3f),
            Twinkling.Spark(176, 282, 13, 0.6f),
            Twinkling.Spark(292, 164, 13, 0.8f),
            Twinkling.Spark(298, 194, 9, 0.15f),
        ];

        // All pieces stand on the same point, so that lid, filling and front fit together.
        static Picture Piece(SpriteId sprite) => new Picture(sprite) { StandsOnOrigin = true }.At(ChestX, ChestY);
    }
}
