/*
 * Spends a clan's upgrade points, loses one request on the way, compares the view of visitors and
 * resets everything. The clan earns its spheres before the window opens, which gives three points.
 * Buttons is read anew in each step, and its indexes shift as points run out, so the steps depend
 * on the exact number of points.
 */
using Tarrowind.Clans;
using Tarrowind.Clans.Screens.Perks;
using Tarrowind.Clans.Screens.Window;

namespace Tarrowind.Gallery.Clans;

/// <summary>The upgrades and the badges on the page of the player's clan.</summary>
public sealed class PerksScene : ClanWindowScene
{
    public PerksScene()
    {
        HoldBackBadges();
        Await("found a clan and gather spheres", async () =>
        {
            // Blocks one perk for the player, so that the clan can raise an upgrade which this
            // player cannot use yet.
            Player.Game.BlockedPerk = 2;
            await Player.Found("Stone Owls", emblem: 1);

            // Spheres count only once the game server knows of the membership.
            await Player.Refresh();
            await Stage.DelayReal(0.5f);
            await Player.Earn(1200, spheres: 364);
            await Player.Refresh();
        });
        OpenWindow();
        Step("the upgrades", () => Context.Open.ShowClanInfo(Core.State.Clan!, InfoType.Upgrades));
        // The lost request must not cost a point: the later count of three is reached only if this
        // try is free.
        Await("one gets lost", () =>
        {
            FailOnce("/clans/clan/spend-perk");
            Click(Buttons[0]);
            return Stage.DelayReal(0.5f);
        });
        Step("raise it again", () => Click(Buttons[0]));
        Step("raise another", () => Click(Buttons[1]));
        // Two of three points are spent. The last is too little for a second level of the raised
        // ones, so one button remains, and index 0 in the next step means the third upgrade.
        Check("the last point buys only a first level", () => Core.State.PerksStorage!.State.Perks == 1 && Buttons.Count == 1);
        Step("raise one that the player cannot use yet", () => Click(Buttons[0]));
        // Views of this type occur in several places; only one inside a PerkFullController is
        // meant here.
        Step("look at one", () => Click(All<PerkView>().First(static view => view.GetUpwards<PerkFullController>() != null)));
        Step("close its sheet", () => Shown<PerksScreenController>().ClosePanel());
        Step("fold the help", () => ClickFront(Texts.ClansPerksFaq));
        Step("what visitors see", () => ClickFront(Texts.ClansClanTabInfo));
        Check("all three are raised", () => All<PerkBaseController>().Count() == 3);
        Step("the clan's badges", () => ClickFront(Texts.ClansBadgesCanGet));
        Step("back to the upgrades", () => ClickFront(Texts.ClansClanTabUpgrades));
        Step("reset them?", () => ClickFront(Texts.ClansPerksReset));
        // The last button with this look is the one in front, in the question about the reset.
        Step("yes", () => Click(All<Button>().Last(static button => button.Look == ButtonLook.BuyWithCrystals)));
        // All three points return, one for each first level, and with nothing raised the reset is
        // no longer offered.
        Check("the points are back", () => Core.State.PerksStorage!.State.Perks == 3 && !Shows(Texts.ClansPerksReset));
        Step("and visitors see none", () => ClickFront(Texts.ClansClanTabInfo));
        Check("not even their heading", () => !Shows(Texts.ClansPerksCurrent));
    }

    /// <summary>
    /// A snapshot of the price buttons shown at the moment. Don't keep it across steps, as each
    /// purchase can remove some.
    /// </summary>
    private List<PriceButton> Buttons => [.. Shown<PerksController>().All<PriceButton>()];
}
