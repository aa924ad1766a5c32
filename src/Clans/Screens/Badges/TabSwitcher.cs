/*
 * Builds three tabs, each tied to a page, and raises Switched when the selection changes.
 * UpdateView decides whether the buy tab is shown, whether it is enabled, and whether an offer to
 * subscribe lies over it.
 */
using Tarrowind.GameCore.Ui.Alerts;

namespace Tarrowind.Clans.Screens.Badges;

/// <summary>The tabs of the player's badges. Only subscribers can buy; others may be offered the subscription.</summary>
public sealed class TabSwitcher : Row
{
    private static readonly Vector2 tabSize = new(80, 28);

    private readonly ClansContext context;
    private readonly ToggleGroup tabs = new();
    private readonly Tab buyTab;
    private readonly Clickable offer;

    public TabSwitcher(ClansContext context, Widget badgesPage, Widget getPage, Widget buyPage)
    {
        this.context = context;
        Align = Align.Left;
        Children =
        [
            new Tab(Texts.ClansBadgesTabMine) { Group = tabs, Page = badgesPage, Size = tabSize },
            new Tab(Texts.ClansBadgesTabGet) { Group = tabs, Page = getPage, Size = tabSize },
            buyTab = new Tab(Texts.ClansBadgesTabBuy) { Group = tabs, Page = buyPage, Size = tabSize },
        ];

        // Covers the buy tab, which gets no clicks while it is disabled.
        offer = Add(new Clickable(OnDisabledBuyTabClicked) { Sound = Sounds.Tap }
            .FromTop(tabSize.X * 2, 0, tabSize.X, tabSize.Y));
        // Set before the handler below is attached, so this first selection doesn't raise
        // Switched.
        tabs.Index = (int)TabType.Badges;
        tabs.Changed += _ => Switched?.Invoke();
    }

    public event Action? Switched;

    /// <summary>
    /// The values are cast to and from tabs.Index, so they must follow the order of the tabs in
    /// Children.
    /// </summary>
    public enum TabType
    {
        Badges = 0,
        Get = 1,
        Buy = 2,
    }

    public TabType CurrentTab => (TabType)tabs.Index;

    public void UpdateView(bool canBuy)
    {
        // With the store enabled, canBuy false and the subscription on sale, the tab is shown but
        // disabled, and the offer takes its clicks. If the subscription isn't on sale either, both
        // are hidden.
        buyTab.Active = context.Core.Params.playerBadgeParams.StoreEnabled && (canBuy || context.Configuration.SellsSubscription);
        buyTab.Interactable = canBuy;
        offer.Active = buyTab.Active && !canBuy;
        // Leaves the buy page when the right to buy ends, or it would stay open under a disabled
        // or hidden tab.
        if (!canBuy && CurrentTab == TabType.Buy)
            tabs.Index = (int)TabType.Badges;
    }

    private void OnDisabledBuyTabClicked() => context.Ask(new YesNoAlert(
        AlertType.UserBuyBadge, Texts.ClansPlayerBadgesProAlertHeader, Texts.ClansPlayerBadgesProAlertMessage,
        Texts.ClansPlayerBadgesProAlertOk, Texts.KrgcLater, () => ActiveBadgePageController.Subscribe(context).Forget(), null));
}
