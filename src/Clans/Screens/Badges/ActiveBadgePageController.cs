/*
 * Fills a page with one cell per badge level that the player has reached, and marks the one being
 * worn. Above the cells, a banner offers the subscription to players who can't wear badges yet. A
 * tap on a cell changes the worn badge in the storage or starts the same purchase as the banner.
 * The tick itself is set from the storage when the cells are spawned.
 */
namespace Tarrowind.Clans.Screens.Badges;

/// <summary>The badges that the player has. A subscriber taps one to wear it, and again to take it off.</summary>
public sealed class ActiveBadgePageController : BasePageController<PlayerBadge, ActiveBadgeController>
{
    private readonly ClansContext context;
    private readonly PlayerBadgesStorage storage;
    private readonly Tiling badgesRoot = new(columns: 5, new Vector2(79, 83), spacing: 4);
    private readonly Row proContainer;
    private readonly Widget emptyCap = new()
    {
        Height = 190, Children = [new EmptyCap(Sprites.Icons.Medallion, Texts.ClansBadgesNone)],
    };

    public ActiveBadgePageController(ClansContext context, PlayerBadgesStorage storage)
        : base(storage, () => new(context, storage))
    {
        this.context = context;
        this.storage = storage;
        Spacing = 5;
        Padding = new Insets(0, 6, 10, 8);
        Align = Align.Top;
        Children =
        [
            proContainer = new Row
            {
                Background = Sprites.Kit.CardSelected, Height = 50, FlexibleWidth = 1, Spacing = 8,
                Padding = new Insets(8, 0, 8, 2),
                Children =
                [
                    new LoadableSpriteView(storage.BadgeDataContainer.GetSubscriptionIcon()) { Size = new Vector2(38) },
                    new TextLine(Theme.Name, Texts.ClansBadgesProD) { FlexibleWidth = 1 },
                    new Button(Texts.ClansBadgesProAct, () => Subscribe(context).Forget())
                    {
                        Look = ButtonLook.BuyWithCrystals, Height = 34,
                    },
                ],
            },
            badgesRoot,
            emptyCap,
        ];
    }

    public int BadgeCount => badgesRoot.Count;

    /// <summary>
    /// Shared by the banner and the cells. An expired payment is the one failure that gets a
    /// warning here; others, such as a cancelled purchase, end without a message.
    /// </summary>
    internal static async Task Subscribe(ClansContext context)
    {
        var reply = await context.State.Game.PurchaseSubscription();
        if (reply.Succeeded)
            context.State.PlayerBadgesStorage!.UpdateBadges();
        else if (reply.Code == FailureCodes.PaymentExpired)
            context.Warn(Texts.ClansNotifErrorDonationExpired);
    }

    protected override void SpawnBadges()
    {
        foreach (var gameBadge in storage.GameBadges)
        {
            var badge = storage.FindBadgeById(gameBadge.Id);
            // A badge gets as many cells as Reached returns levels: levels 1, 2 and 3 give three
            // cells, and no levels give none.
            foreach (var level in BadgeLevels.Reached(gameBadge, badge))
            {
                var cell = SpawnBadge(badgesRoot);
                // Has to come before Selected is set, because StandsFor compares the badge and
                // level of the cell.
                cell.SetData(gameBadge, badge, level);
                // Without the right to wear badges no cell is marked, even if the storage still
                // names an active badge.
                cell.Selected = storage.CanSetActiveBadge && cell.StandsFor(storage.ActiveBadge);
            }
        }
    }

    protected override void UpdateView()
    {
        // Hidden from players who can already wear badges, and in games that don't sell the
        // subscription.
        proContainer.Active = !storage.CanSetActiveBadge && context.Configuration.SellsSubscription;
        // Counts the cells, so they must have been spawned by now.
        emptyCap.Active = BadgeCount == 0;
    }
}

/// <summary>A player's badge, with a tick if it is the one that they wear beside their name.</summary>
public abstract class WearableBadgeController : BaseBadgeController<PlayerBadge>
{
    private readonly Picture activeImage;

    protected WearableBadgeController(ClansContext context, PlayerBadgesStorage storage, float iconSize)
        : base(context, storage, iconSize)
    {
        activeImage = Add(new Picture(Sprites.Icons.Tick)
        {
            Floating = true, Anchor = Anchor.TopRight, Position = new Vector2(-2), Width = iconSize * 0.35f, Active = false,
        });
    }

    /// <summary>
    /// The tick's visibility is the stored value, and the setter changes the card's background with
    /// it to keep the two in step.
    /// </summary>
    public bool Selected
    {
        get => activeImage.Active;
        set
        {
            activeImage.Active = value;
            Card.Background = value ? Sprites.Kit.CardSelected : Sprites.Kit.Card;
        }
    }

    /// <summary>
    /// The level counts too: if level 2 of a badge is worn, its level 1 cell doesn't match. Without
    /// a worn badge the id comparison fails first, so Level isn't read.
    /// </summary>
    public bool StandsFor(ActiveBadge? worn) => worn?.Id == GameBadge.Id && worn.Level == CurrentLevel;
}

public sealed class ActiveBadgeController(ClansContext context, PlayerBadgesStorage storage)
    : WearableBadgeController(context, storage, iconSize: 62)
{
    protected override void OnButtonClicked()
    {
        var badges = Context.State.PlayerBadgesStorage!;
        // Tapping the marked cell passes null and 0, which takes the badge off; another cell
        // passes its own id and level. Subscribe isn't told which badge was tapped. Where no
        // subscription is sold, the base class handles the tap.
        if (badges.CanSetActiveBadge)
            badges.SetActiveBadge(Selected ? null : GameBadge.Id, Selected ? 0 : CurrentLevel);
        else if (Context.Configuration.SellsSubscription)
            ActiveBadgePageController.Subscribe(Context).Forget();
        else
            base.OnButtonClicked();
    }
}
