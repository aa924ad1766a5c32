/*
 * Shows a new player badge and, where wearing is possible or can be bought, adds a second button
 * for it. That button runs Wear, which buys a subscription first if the player needs one, then
 * sets the active badge and closes the view. If the purchase fails, the alert returns to the
 * screen or to the queue.
 */
using Tarrowind.GameCore.Ui.Alerts;

namespace Tarrowind.Clans.Screens.Alerts;

/// <summary>
/// Presents a badge that the player has earned or bought. In games with subscriptions, offers to wear it beside their name.
/// </summary>
public sealed class NewPlayerBadgeAlert : Alert
{
    private readonly ClanCore core;
    private readonly AlertsFeature alerts;
    private readonly PlayerBadgesStorage badges;

    public NewPlayerBadgeAlert(ClanCore core, AlertsFeature alerts, string badgeId, int badgeLevel)
    {
        this.core = core;
        this.alerts = alerts;
        badges = core.State.PlayerBadgesStorage!;
        BadgeId = badgeId;
        BadgeLevel = badgeLevel;
        // Decided once, when the alert is created: true for a player who may already wear badges,
        // or if the game sells the subscription. If neither holds, the back button is the sole
        // answer.
        var canWear = badges.CanSetActiveBadge || core.Configuration.SellsSubscription;

        Icon = Sprites.Icons.Star;
        Title = Texts.KrgcUiBadgeNewTitle;
        Content = _ => CreateContent(canWear);
        // The back button gives up its highlighted look when the wear button stands beside it.
        BackAnswer = new AlertButton(Texts.ClansBadgesNewBadgeButton, null, canWear ? ButtonLook.Neutral : ButtonLook.Go);
        Answers = canWear
            ? [BackAnswer, new AlertButton(Texts.KrgcUiBadgeWear, null, ButtonLook.Go) { Handler = view => Wear(view).Forget() }]
            : [BackAnswer];
    }

    public string BadgeId { get; }

    public int BadgeLevel { get; }

    public override AlertKinds Kind => base.Kind | AlertKinds.Badge;

    private Award CreateContent(bool canWear)
    {
        const BadgeOffsetType Reached = BadgeOffsetType.CurrentIcon;
        var pictures = badges.BadgeDataContainer;
        var player = core.State.ProfileCache.LocalPlayer;
        var award = new Award(
            pictures.GetLargeIcon(BadgeId, BadgeLevel, Reached), badges.GetLocalizedDescription(BadgeId, Reached, BadgeLevel),
            true);
        // Shows how others would see the badge.
        if (canWear)
        {
            award.Add(new Row
            {
                Spacing = Theme.Gap,
                Padding = new Insets(0, 6, 0, 0),
                Children =
                [
                    new Picture(core.ProfileIcons[player.Icon].SmallIcon) { Width = 26 },
                    new Label(PlayerName.Of(player)) { Style = Theme.Name },
                    new LoadableSpriteView(pictures.GetSmallIcon(BadgeId, BadgeLevel, Reached)) { Size = new Vector2(22) },
                ],
            });
        }

        return award;
    }

    private async Task Wear(AlertView view)
    {
        // Asked again at the click, because canWear is also true for players who still have to
        // subscribe.
        if (!badges.CanSetActiveBadge)
        {
            // Hides the alert during the purchase. Each way out has to end this state: by Close on
            // success, and by ComeBack or Destroy on failure.
            view.StepAside();
            if (!(await core.State.Game.PurchaseSubscription()).Succeeded)
            {
                if (alerts.HasBlockers(Kind))
                {
                    // A battle may have started meanwhile, and the hidden view would hold it up. So the alert is queued again.
                    view.Destroy();
                    alerts.AddAlert(this);
                }
                else
                {
                    view.ComeBack();
                }

                return;
            }
        }

        // Reached if the player could wear badges already or has just subscribed.
        badges.SetActiveBadge(BadgeId, BadgeLevel);
        view.Close();
    }
}
