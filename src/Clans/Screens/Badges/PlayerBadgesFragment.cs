/*
 * Builds three tab pages on the same storage and refreshes them together in OnBadgeUpdate. That
 * method runs once at the end of the constructor, then whenever the storage raises OnBadgesUpdate
 * or Update sees CanSetActiveBadge change. The fragment listens to the storage from its first
 * frame until it is destroyed.
 */
namespace Tarrowind.Clans.Screens.Badges;

/// <summary>The player's badges: those to wear, those to earn and those to buy.</summary>
public sealed class PlayerBadgesFragment : ClanFragment, IUpdate
{
    private readonly PlayerBadgesStorage storage;
    private readonly ActiveBadgePageController activePage;
    private readonly BadgeInfoPageController infoPage;
    private readonly BadgeBuyPageController buyPage;
    private readonly TabSwitcher tabSwitcher;
    private readonly PlayerBadgeMarkController badgeMark;
    private readonly TextLine badgePlaceholder = new(new TextStyle(13, Weight.Black) { Color = Theme.Cream });
    /// <summary>
    /// The value at the last refresh. Update compares it with the current one, so that the pages
    /// are rebuilt on a change and not in every frame.
    /// </summary>
    private bool oldCanSetActiveBadge;

    public PlayerBadgesFragment(ClansContext context, PlayerBadgesStorage storage) : base(context, Texts.ClansBadgesTabMine)
    {
        this.storage = storage;
        var player = State.ProfileCache.LocalPlayer;
        var own = Scrolling(activePage = new ActiveBadgePageController(context, storage));
        var toGet = Scrolling(infoPage = new BadgeInfoPageController(context, storage));
        var toBuy = Scrolling(buyPage = new BadgeBuyPageController(context, storage));
        own.Add(new ScrollShadow(own));
        var mine = new Widget
        {
            Children =
            [
                new ClothPlate(ClothPlate.Player)
                {
                    RaysAt = new Vector2(80, 75),
                    Children =
                    [
                        new PredefinedIconView(Core.ProfileIcons, 96) { Icon = player.Icon }.FromTop(32, 27, 96, 96),
                        new TextLine(Theme.Bright(20), PlayerName.Of(player)) { Align = Align.Center }.FromTop(10, 132, 140, 30),
                        badgeMark = new PlayerBadgeMarkController(context, 62).FromTop(49, 169, 62, 62),
                        badgePlaceholder.FromTop(10, 176, 140, 30),
                    ],
                }.FromTop(8, 6, 160, 256),
                own.FromTop(176, 0, 421, 269),
            ],
        };
        badgePlaceholder.Align = Align.Center;

        Body.Add(tabSwitcher = new TabSwitcher(context, mine, toGet, toBuy).FromTop(40, 50, 240, 28));
        tabSwitcher.Switched += () =>
        {
            // Sends all three lists back to the start, not just the one being opened. The velocity
            // is cleared too, since a list that was still gliding would otherwise move away from
            // the start again.
            foreach (var list in (ScrollView[])[own, toGet, toBuy])
            {
                list.Offset = Vector2.Zero;
                list.Velocity = Vector2.Zero;
            }
        };
        Body.Add(new Well().FromTop(34, 77, 599, 272));
        foreach (var page in (Widget[])[mine, toGet, toBuy])
            Body.Add(page.FromTop(34, 79, 597, 269));
        // Comes last because it uses the pages, the tab switcher and the badge mark, which are all
        // assigned above.
        OnBadgeUpdate();
    }

    public override ClanFragmentKind Kind => ClanFragmentKind.PlayerBadges;

    /// <summary>Checks the subscription in every frame, as no event reports when it starts or ends.</summary>
    public void Update()
    {
        if (storage.CanSetActiveBadge != oldCanSetActiveBadge)
            OnBadgeUpdate();
    }

    protected override void OnFirstFrame() => storage.OnBadgesUpdate += OnBadgeUpdate;

    /// <summary>
    /// Must mirror OnFirstFrame: otherwise the storage would keep a reference to the destroyed
    /// fragment and go on calling it.
    /// </summary>
    protected override void OnDestroyed() => storage.OnBadgesUpdate -= OnBadgeUpdate;

    private static ScrollView Scrolling(Widget page) => new() { Content = page, Children = [new ScrollRail()] };

    private void OnBadgeUpdate()
    {
        oldCanSetActiveBadge = storage.CanSetActiveBadge;
        activePage.UpdateBadges();
        infoPage.UpdateBadges();
        buyPage.UpdateBadges();
        tabSwitcher.UpdateView(oldCanSetActiveBadge);

        badgeMark.Show(State.ProfileCache.LocalPlayer);
        // The text stands in for the mark, so Active is read only after Show has run for the
        // current player.
        badgePlaceholder.Active = !badgeMark.Active;
        // A player who can set an active badge, or could be sold the subscription, gets the text
        // for no badge. Others get the number of badges instead, read after activePage has been
        // updated.
        badgePlaceholder.Text = oldCanSetActiveBadge || Context.Configuration.SellsSubscription
            ? Texts.ClansProfileBadgeNone
            : Texts.ClansProfileBadgesPlural(activePage.BadgeCount);
    }
}
