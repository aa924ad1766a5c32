namespace Tarrowind.Clans.Chat;

/// <summary>The rows of a chat's loaded pages, newest first. A null row is the line between new and seen messages.</summary>
/// <param name="lastSeenId">Id of the newest item that the player had seen when the first page was requested.</param>
/// <param name="isDeed">Whether an item is something the player did. If so, they have seen all earlier items.</param>
/// <param name="isShown">Whether an item gets a row.</param>
public sealed class FeedRows<T>(long lastSeenId, Predicate<FeedItem<T>> isDeed, Predicate<FeedItem<T>> isShown)
    where T : struct, Enum
{
    /// <summary>Loading stops after this many pages without older items: a server might repeat the same ones for ever.</summary>
    private const int MaxIdlePages = 25;

    private readonly List<FeedItem<T>?> rows = [];

    /// <summary>All loaded items, even those without a row.</summary>
    private readonly OrderedDictionary<long, FeedItem<T>> known = [];

    /// <summary>Id of the oldest item on the last loaded page.</summary>
    private long pageEnd = long.MaxValue;

    private int idlePages;
    private bool isPastNews;

    public IReadOnlyList<FeedItem<T>?> Rows => rows;

    /// <summary>The last loaded page, from 1; 0 before the first.</summary>
    public int Page { get; private set; }

    public bool PagesEnded { get; private set; }

    /// <summary>All messages that the player hasn't seen yet are loaded.</summary>
    public bool HasAllNews => isPastNews || PagesEnded;

    /// <summary>Id of the newest item, shown or not; 0 if there is none.</summary>
    public long Newest => known.Count > 0 ? known.GetAt(0).Key : 0;

    public void AddPage(IReadOnlyList<FeedItem<T>> items)
    {
        foreach (var item in items)
        {
            // Pages are counted from the newest item, so messages written since the first page shift the others. Skips items
            // that come twice, and new ones: the next reload shows those.
            if (Page > 0 && item.id > Newest || !known.TryAdd(item.id, item))
                continue;

            // The last seen item itself may be missing: hidden by the filters, or deleted.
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
        // Each page reaches further back than the one before, unless a whole page of messages was written in between.
        var end = items.LastOrDefault()?.id ?? pageEnd;
        idlePages = end < pageEnd ? 0 : idlePages + 1;
        pageEnd = end;
        PagesEnded = items.Count == 0 || idlePages == MaxIdlePages;
    }

    /// <summary>
    /// Adds the older items from an earlier load, so that they needn't be loaded again. Adds none if items between the two loads
    /// may be missing.
    /// </summary>
    public void Continue(FeedRows<T> earlier)
    {
        if (known.Count == 0 || known.GetAt(known.Count - 1).Key is var oldest && !earlier.known.ContainsKey(oldest))
            return;
        AddPage([.. earlier.known.Values.Where(item => item.id < oldest)]);
        Page = earlier.Page;
        PagesEnded = earlier.PagesEnded;
    }
}
