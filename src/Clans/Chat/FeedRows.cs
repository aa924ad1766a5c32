namespace Tarrowind.Clans.Chat;

/// <summary>
/// The rows of a chat as far as its pages are read, newest first. A null row is the line under what was seen before.
/// </summary>
/// <param name="lastSeenId">The newest item that the player knew when the first page was asked for.</param>
/// <param name="isDeed">Whether the player did this themselves, and so has seen all before it.</param>
/// <param name="isShown">Whether an item gets a row.</param>
public sealed class FeedRows<T>(long lastSeenId, Predicate<FeedItem<T>> isDeed, Predicate<FeedItem<T>> isShown)
    where T : struct, Enum
{
    /// <summary>A server that gives the same items for every page must not be asked for ever.</summary>
    private const int MaxIdlePages = 25;

    private readonly List<FeedItem<T>?> rows = [];

    /// <summary>All that the pages hold, also what has no row.</summary>
    private readonly OrderedDictionary<long, FeedItem<T>> known = [];

    /// <summary>The oldest item of the last page.</summary>
    private long pageEnd = long.MaxValue;

    private int idlePages;
    private bool isPastNews;

    public IReadOnlyList<FeedItem<T>?> Rows => rows;

    /// <summary>The last one that was read. They count from 1.</summary>
    public int Page { get; private set; }

    public bool PagesEnded { get; private set; }

    /// <summary>The pages reach back to what was seen before, or to the beginning.</summary>
    public bool HasAllNews => isPastNews || PagesEnded;

    /// <summary>The newest item, shown or not; 0 when there is none.</summary>
    public long Newest => known.Count > 0 ? known.GetAt(0).Key : 0;

    public void AddPage(IReadOnlyList<FeedItem<T>> items)
    {
        foreach (var item in items)
        {
            // Pages are counted from the newest item, so whatever was written meanwhile pushes known ones into the next page, or
            // comes there itself. It is shown when the chat is loaded anew.
            if (Page > 0 && item.id > Newest || !known.TryAdd(item.id, item))
                continue;

            // The newest item that was seen may be missing: the filters hide it, or it has been deleted.
            if (!isPastNews && (item.id <= lastSeenId || isDeed(item)))
            {
                isPastNews = true;
                if (rows.Count > 0)
                    rows.Add(null);
            }

            if (isShown(item))
                rows.Add(item);
        }

        Page++;
        // Each page leads further back than the one before, unless a whole page was written between the two.
        var end = items.LastOrDefault()?.id ?? pageEnd;
        idlePages = end < pageEnd ? 0 : idlePages + 1;
        pageEnd = end;
        PagesEnded = items.Count == 0 || idlePages == MaxIdlePages;
    }

    /// <summary>
    /// Takes the older items from an earlier reading, so that they need not be asked for again. After a gap between the two it
    /// takes none.
    /// </summary>
    public void Continue(FeedRows<T> earlier)
    {
        if (known.Count == 0 || known.GetAt(known.Count - 1).Key is var oldest && !earlier.known.ContainsKey(oldest))
            return;
        AddPage([.. earlier.known.Values.Where(item => item.id < oldest)]);
        (Page, PagesEnded) = (earlier.Page, earlier.PagesEnded);
    }
}
