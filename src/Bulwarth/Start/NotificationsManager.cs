/*
 * Schedules local notifications from the configuration and the state of the gold mines. The public
 * method makes two passes, one over the configured absence times and one over the castles open for
 * battle, and both pass their texts and a delay in seconds to Schedule. Nothing is remembered
 * between calls, so each call works from the state at that moment.
 */
using Tarrowind.GameCore.Features.Localization;

namespace Tarrowind.Bulwarth.Notifications;

/// <summary>
/// Schedules notifications when the player leaves the game: reminders, and one for each gold mine when it's full.
/// </summary>
public sealed class NotificationsManager(
    WorldManagers world, LocalNotificationsFeature localNotifications, LocalizationFeature localization,
    ChronometerFeature chronometer, TimeProvider date)
{
    public void CalculateAndScheduleFutureEvents()
    {
        ScheduleGoneForATimeEvents();
        ScheduleMineEvent();
    }

    private void ScheduleGoneForATimeEvents()
    {
        foreach (var seconds in world.Config.data.goneForALongTimeTimers)
            Schedule(Texts.PushLocalGoneALot, Texts.PushLocalGoneALotB, seconds);
    }

    private void ScheduleMineEvent()
    {
        // A player who hasn't unlocked the mine couldn't collect from it.
        if (!world.Mines.IsOpen)
            return;
        // FullAt and TotalTime are on the same clock, so their difference is the seconds left:
        // 5000 - 4400 gives a delay of 600. A mine that is already full gives 0 or less and is
        // skipped.
        foreach (var castle in world.Config.collections.castles.Where(castle => world.Battles.IsOpen(castle.Id, world.Config)))
            if (world.Mines.Fill(castle.Id).FullAt - chronometer.TotalTime is > 0 and var remaining)
                Schedule(Texts.PushLocalStorageFilled, Texts.PushLocalStorageFilledB, remaining);
    }

    private void Schedule(Phrase title, Phrase body, long inSeconds)
    {
        var notification = localNotifications.CreateNotification();
        notification.LargeIcon = "icon_large";
        notification.SmallIcon = "icon_small";
        notification.Title = localization.Get(title);
        notification.Body = localization.Get(body);
        // The seconds are added in UTC and only then converted to local time, so a change to or
        // from summer time doesn't shift the delay.
        notification.DeliveryTime = date.GetUtcNow().AddSeconds(inSeconds).LocalDateTime;
        localNotifications.ScheduleNotification(notification);
    }
}
