/*
 * Fills the two lists of TwoListsPageController with badges of type ByBuy. Each cell has a button
 * that shows a price only while the badge is locked, and that starts the purchase through the
 * storage.
 */
namespace Tarrowind.Clans.Screens.Badges;

/// <summary>The badges that are sold for hard currency.</summary>
public sealed class BadgeBuyPageController(ClansContext context, PlayerBadgesStorage storage)
    : TwoListsPageController<PlayerBadge, BuyBadgeController>(storage, () => new(context, storage), columns: 2, cellWidth: 290)
{
    protected override bool CheckCanSpawnBadge(BadgeSpawnType list, BadgeType type) => type == BadgeType.ByBuy;
}

public sealed class BuyBadgeController : DescribedBadgeController<PlayerBadge>
{
    private readonly PriceButton buyButton;

    /// <remarks>After a purchase, the storage informs the player and updates all pages.</remarks>
    public BuyBadgeController(ClansContext context, PlayerBadgesStorage storage) : base(context, storage) =>
        buyButton = Card.Add(new PriceButton(
            context.Settings.hardCurPack.SmallIcon, ButtonLook.BuyWithCrystals, () => storage.BuyBadge(GameBadge.Id).Forget())
        {
            Size = new Vector2(76, 34),
        });

    protected override void UpdateView()
    {
        base.UpdateView();
        // Cells for reached levels aren't locked, so their price stays null, which hides the
        // button. A locked cell passes the level reached, or 0 for a badge not held.
        var price = Locked ? GameBadge.GetPrice(CurrentLevel) : null;
        buyButton.Active = price != null;
        buyButton.Price = $"{price}";
    }
}
