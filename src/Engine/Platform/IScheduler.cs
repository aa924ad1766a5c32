namespace Tarrowind.Engine.Platform;

/// <summary>The desktop's own scheduler, which starts the program again for a note that falls due while it is closed.</summary>
public interface IScheduler
{
    void Add(SentNote note);

    /// <summary>Takes back notes that were added when the game was closed. Some may have been told since.</summary>
    void Remove(IEnumerable<SentNote> notes);
}
