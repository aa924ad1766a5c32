namespace Tarrowind.Engine.Platform;

/// <summary>The desktop's own scheduler, which starts the closed program again when a notification falls due.</summary>
public interface IScheduler
{
    void Add(ScheduledNotification notification);

    /// <summary>Removes notifications that were added when the game was closed. Some may have been shown since.</summary>
    void Remove(IEnumerable<ScheduledNotification> notifications);
}
