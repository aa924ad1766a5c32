/*
 * Turns calls from the clan modules into user interface: short messages become notifications,
 * while new badges and stickers are added to the alerts.
 */
using Tarrowind.GameCore.Ui.Alerts;
using Tarrowind.GameCore.Ui.Notifications;

namespace Tarrowind.Clans.Screens.Alerts;

/// <summary>Shows the modules' messages in banners and alerts.</summary>
public sealed class ClanAnnouncer(ClanCore core, AlertsFeature alerts, NotificationsFeature notifications) : IClanAnnouncer
{
    public void Confirm(Phrase message) => notifications.ShowNotification(new Notification(NotificationType.Positive, message));

    public void Warn(Phrase message) => notifications.ShowNotification(new Notification(NotificationType.Warning, message));

    public void ShowPlayerBadge(string badgeId, int level) =>
        alerts.AddAlert(new NewPlayerBadgeAlert(core, alerts, badgeId, level));

    public void ShowClanBadge(string badgeId, int level)
    {
        // Clan badges must exist in the state by the time this is called.
        var badges = core.State.ClanBadgesStorage!;
        // Picture and description are asked for with the same level and offset, so that they
        // describe the same step of the badge.
        alerts.AddAlert(new ClanBadgeAlert(
            badges.BadgeDataContainer.GetLargeIcon(badgeId, level, BadgeOffsetType.CurrentIcon),
            badges.GetLocalizedDescription(badgeId, BadgeOffsetType.CurrentIcon, level), newAward: true));
    }

    /// <summary>
    /// Hands over the id instead of a picture, which the alert looks up when its content is built.
    /// </summary>
    public void ShowSticker(string stickerId, Phrase description) =>
        alerts.AddAlert(new NewStickerAlert(core.State.StickersStorage!, stickerId, description));
}
