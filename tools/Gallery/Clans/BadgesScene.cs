/*
 * Takes the badge pages through one of two courses, chosen by whether the game sells a
 * subscription. Both begin by earning three levels of the messages badge and looking at what is
 * still to get. The player then either subscribes, buys a badge and wears one, or can only have a
 * badge explained. The steps run in order on one open window, so each relies on the tab and the
 * alerts left by the step before.
 */
using Tarrowind.Clans;
using Tarrowind.Clans.Model.Badges.UserBadges;
using Tarrowind.Clans.Screens.Badges;
using Tarrowind.Clans.Screens.Widgets;
using Tarrowind.SampleClans;

namespace Tarrowind.Gallery.Clans;

/// <summary>The player's badges: to wear and buy with a subscription, or only to view in a game that doesn't sell one.</summary>
public sealed class BadgesScene : ClanWindowScene
{
    /// <summary>
    /// The flag is needed here as well as in the body: the game has to be configured before the
    /// window opens.
    /// </summary>
    public BadgesScene(bool sellsSubscription)
        : base(sellsSubscription ? null : new ClansPlayground { Configure = static game => game["sells_subscription"] = false })
    {
        OpenWindow();
        Step("open the badges", () => Context.Open.ShowPlayerBadges());
        Step("earn three levels at once",
            () => Badges.UpdateBadgeProgress(CoreBadges.TotalMessagesKey, 500, isDeltaProgress: true));
        Step("good", () => Click(Texts.ClansBadgesNewBadgeButton));
        Check("each level has its cell", () => Cells.Count == 3);
        Step("see what can be earned", () => ClickFront(Texts.ClansBadgesTabGet));
        // SequenceEqual tests order as well as number: the locked fourth level has to come first,
        // followed by the three that are held.
        Check("the fourth is still to get", () => All<InfoBadgeController>()
            .Where(static cell => cell.GameBadge.Id == CoreBadges.TotalMessagesKey)
            .Select(static cell => cell.Locked).SequenceEqual([true, false, false, false]));
        if (sellsSubscription)
            SubscribeWearAndBuy();
        else
            LookOnly();
    }

    private PlayerBadgesStorage Badges => Core.State.PlayerBadgesStorage!;

    /// <summary>
    /// Collected anew on each use, because the cells change as badges are earned and tabs switched.
    /// The filter leaves out other badges, such as the one a subscription brings. Cells[1] is level
    /// 2.
    /// </summary>
    private List<ActiveBadgeController> Cells =>
        [.. All<ActiveBadgeController>().Where(static cell => cell.GameBadge.Id == CoreBadges.TotalMessagesKey)];

    private void LookOnly()
    {
        Step("back to the player's own", () => Click(Shown<TabSwitcher>().Children[0]));
        Check("nothing is offered", () => !Shows(Texts.ClansBadgesTabBuy) && !Shows(Texts.ClansBadgesProAct));
        Step("tap one", () => Click(Cells[1]));
        Check("it is explained", () => Shows(Texts.ClansBadgesAboutTitle));
    }

    private void SubscribeWearAndBuy()
    {
        // Without a subscription the tap brings up an offer instead of the tab, so the switcher
        // must still stand on Get.
        Step("buying is for subscribers", () => ClickFront(Texts.ClansBadgesTabBuy));
        Check("the tab stays", () => Shown<TabSwitcher>().CurrentTab == TabSwitcher.TabType.Get);
        Step("subscribe", () => ClickFront(Texts.ClansPlayerBadgesProAlertOk));
        // The badge comes some time after the subscription, and the next step needs its button.
        Await("that brings a badge", () => Stage.DelayReal(1));
        Step("good again", () => Click(Texts.ClansBadgesNewBadgeButton));
        Step("see what can be bought", () => ClickFront(Texts.ClansBadgesTabBuy));
        Step("buy one", () => Click(All<BuyBadgeController>().First().All<PriceButton>().Single()));
        Step("good too", () => Click(Texts.ClansBadgesNewBadgeButton));
        // The count is 1 although a subscription was bought too: only the badge is expected among
        // the purchases.
        Check("it is paid and held",
            () => Player.Game.Purchases.Count == 1 && All<BuyBadgeController>().Count(cell => !cell.Locked) == 1);
        Step("back to the player's own", () => Click(Shown<TabSwitcher>().Children[0]));
        Step("wear the second level", () => Click(Cells[1]));
        Check("it is worn", () => Badges.ActiveBadge is { Id: CoreBadges.TotalMessagesKey, Level: 2 } && Cells[1].Selected);
        Step("take it off", () => Click(Cells[1]));
        // The ?. lets the check pass both when there is no active badge and when there is one
        // without an id.
        Check("none is worn", () => Badges.ActiveBadge?.Id == null && !Cells[1].Selected);
        HoldBackBadges();
        Step("earn all there is", () =>
        {
            foreach (var badge in Badges.GameBadges)
                Badges.UpdateBadgeProgress(badge.Id, 1e9, isDeltaProgress: true);
        });
        Check("no shadow at the top", () => !Shows<ScrollShadow>());
        Step("scroll down", () => Shown<ActiveBadgePageController>().GetUpwards<ScrollView>()!.GlideTo(new Vector2(0, 40)));
        Check("the badges pass under a shadow", Shows<ScrollShadow>);
        Step("to another tab and back", () =>
        {
            ClickFront(Texts.ClansBadgesTabGet);
            Click(Shown<TabSwitcher>().Children[0]);
        });
        Check("the list begins at its top", () => !Shows<ScrollShadow>());
    }
}
