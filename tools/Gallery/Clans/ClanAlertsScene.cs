/*
 * Goes through the alerts of the clans one at a time, each step closing its alert before the next
 * is raised. Some alerts follow from real progress, such as the messages badge and the sticker;
 * others are built by hand and put into the queue through Ask, without any award behind them.
 */
using Tarrowind.Clans;
using Tarrowind.Clans.Model.Badges.UserBadges;
using Tarrowind.Clans.Screens.Alerts;
using Tarrowind.GameCore.Adapters;
using Tarrowind.GameCore.Ui.Alerts;
using Tarrowind.GameCore.Ui.Resources;

namespace Tarrowind.Gallery.Clans;

/// <summary>New badges and stickers, and the question before perks are reset.</summary>
public sealed class ClanAlertsScene : ClansScene
{
    /// <summary>
    /// Set only by the callback given to the perks alert, so it stays false when the player
    /// cancels.
    /// </summary>
    private bool isReset;

    public ClanAlertsScene()
    {
        Step("earn a badge", () => Badges.UpdateBadgeProgress(CoreBadges.TotalMessagesKey, 500, isDeltaProgress: true));
        Step("want to wear it, but buy no subscription", () =>
        {
            // The refused purchase has to leave the alert open, since the next step clicks the
            // same button again with the purchase allowed.
            Player.Game.BuysSubscription = false;
            Click(Texts.KrgcUiBadgeWear);
        });
        Check("it is not worn", () => Badges.ActiveBadge?.Id == null);
        Step("buy one after all", () =>
        {
            Player.Game.BuysSubscription = true;
            Click(Texts.KrgcUiBadgeWear);
        });
        // Progress of 500 earns three levels at once, and the highest of them is the one worn.
        Check("it is worn", () => Badges.ActiveBadge is { Id: CoreBadges.TotalMessagesKey, Level: 3 });
        Await("subscribers get a badge too", () => Stage.DelayReal(1));
        Step("good", () => Click(Texts.ClansBadgesNewBadgeButton));
        Step("the clan gets a badge", () => Ask(new ClanBadgeAlert(
            new DirectReferenceSprite(Sprites.Clans.Badges.ClanMembers2),
            Core.State.ClanBadgesStorage!.GetLocalizedDescription("clan_members", BadgeOffsetType.CurrentIcon, 2),
            newAward: true)));
        Step("good for the clan", () => Click(Texts.ClansBadgesNewBadgeButton));
        // With newAward false the alert only explains the badge, so it is closed by a different
        // button than the two before it.
        Step("ask about a badge", () => Ask(new PlayerBadgeAlert(
            new DirectReferenceSprite(Sprites.Clans.Badges.LifeTime5),
            Badges.GetLocalizedDescription(CoreBadges.LifeTimeKey, BadgeOffsetType.CurrentIcon, 5), newAward: false)));
        Step("understood", () => Click(Texts.Understandably));
        Await("be given a sticker", async () =>
        {
            var stickers = Core.State.StickersStorage!;
            // The dictionary is null until the stickers have loaded, so this looks again every 0.1
            // seconds before it adds one.
            while (stickers.StickersDictionary == null)
                await Stage.DelayReal(0.1f);
            stickers.AddStickerToPlayer("fiery", showNewStickerAlert: true);
        });
        Step("take it", () => Click(Texts.KrgcUiStickerAccept));
        Step("reset the perks?", () => Ask(new PerksResetAlert(12, "100", () => isReset = true)));
        Step("better not", () => Click(Texts.Cancel));
        Check("nothing is reset", () => !isReset);
    }

    private PlayerBadgesStorage Badges => Core.State.PlayerBadgesStorage!;

    private static void Ask(Alert alert) => KRGC.Features.Alerts().AddAlert(alert);
}
