/*
 * Builds one booster's place in the store and sells it. A click on the price goes through
 * CrystalButton, which calls either BuyBooster or the refusal, and from there through the Till to
 * BoosterShop. The stock isn't pushed to the badge but compared in Update.
 * AnimationBoosterUIController finds the item by BoosterType and borrows its Icon for the flight.
 */
using Tarrowind.Bulwarth.UI.Store;

namespace Tarrowind.Bulwarth.City.UI.Controllers.Store;

/// <summary>One booster under its glass bell, with its name, the player's stock and its price.</summary>
public sealed class BoosterStoreItemController : Widget, IUpdate
{
    /// <summary>
    /// Public because the flying copy of the icon must have the same width.
    /// </summary>
    public const float IconWidth = 55;

    /// <summary>
    /// Middle is half the width, 43 of 86, and the children are placed around it.
    /// StoreAlertController sets the bells 86.6 apart, so a wider item would overlap its
    /// neighbours.
    /// </summary>
    private const float Middle = 43, BellHeight = 151;

    private readonly BoosterShop boosters;
    private readonly Till till;
    private readonly Badge stock = new();

    /// <param name="explain">Called when the player asks what the booster does.</param>
    /// <param name="refused">Called when the player has too few crystals.</param>
    public BoosterStoreItemController(BoosterType type, WorldManagers world, Till till, Action explain, Action refused)
    {
        BoosterType = type;
        boosters = world.Boosters;
        this.till = till;
        Size = new Vector2(Middle * 2, 212);
        Icon = new Picture(BoosterViewConfig.Large(type))
        {
            Width = IconWidth, Components = [new Hovering(2, (int)type * 0.37f)],
        };
        // The price is read once, here; only whether the player can afford it is checked again
        // later, by the button itself.
        BuyButton = new CrystalButton(world.Shopping.State, BuyBooster, refused)
        {
            Cost = boosters.Price(type), Size = new Vector2(78, 38),
        };
        Children =
        [
            new Picture(Bell(type)) { StandsOnOrigin = true }.At(Middle, BellHeight),
            new Rays(72, 0.3f).At(Middle, BellHeight),
            Icon.At(Middle, BellHeight - 1),
            new RoundButton(Sprites.Room.Question, explain) { Look = ButtonLook.SmallRoundNeutral }.At(Middle + 27, 192),
            stock.At(Middle - 27, 116),
            new Picture(Sprites.Store.NameCard) { StandsOnOrigin = true }.At(Middle, 63),
            new Label(BoosterViewConfig.Name(type))
            {
                Style = Theme.Name with { Size = 12, LineSpacing = 1.05f }, Align = Align.Center,
                Size = new Vector2(70, 32), MaxLines = 2, Shrinks = true,
            }.At(Middle, 64),
            BuyButton.At(Middle, 19),
        ];
    }

    public BoosterType BoosterType { get; }

    /// <summary>
    /// Its Alpha is 0 while the copy flies, and AnimationBoosterUIController sets it back to 1.
    /// </summary>
    public Picture Icon { get; }

    public CrystalButton BuyButton { get; }

    /// <summary>
    /// Does nothing while the till is busy. If the shop's Buy returns false, the till doesn't raise
    /// Sold.
    /// </summary>
    public void BuyBooster() => till.Buy(() => boosters.Buy(BoosterType));

    public void Update()
    {
        // Compares first, so the badge is only touched when the stock has changed, by a purchase
        // or by use elsewhere.
        if (stock.Count != boosters.Stock(BoosterType))
            stock.Count = boosters.Stock(BoosterType);
    }

    /// <summary>
    /// Types without a case of their own get the hurricane's bell, so a new booster needs a line
    /// here to look different.
    /// </summary>
    private static SpriteId Bell(BoosterType type) => type switch
    {
        BoosterType.SuperSpeed => Sprites.Store.Bells.Speed,
        BoosterType.SuperDamage => Sprites.Store.Bells.Damage,
        BoosterType.SuperProduction => Sprites.Store.Bells.Production,
        BoosterType.MagicWand => Sprites.Store.Bells.MagicWand,
        _ => Sprites.Store.Bells.Hurricane,
    };
}
