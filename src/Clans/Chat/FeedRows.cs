namespace Tarrowind.Clans.Chat;

/// <summary>
/// The rows of a chat as far as its pages are read, newest first. A null row is the line under what was seen before.
/// </summary>
/// <param name="lastSeenId">The newest item that the player knew when the first page was asked for.</param>
/// <param name="isOwn">Whether an item is the player's own doing. Nothing before such an item is new to them.</param>
/// <param name="isShown">Whether an item gets a row.</param>
public sealed class FeedRows<T>(long lastSeenId, Predicate<FeedItem<T>> isOwn, Predicate<FeedItem<T>> isShown)
    where T : struct, Enum
{
    /// <summary>A server that gives the same items for every page must not be asked for ever.</summary>
    private const int MaxPagesWithoutNews = 25;

    private readonly List<FeedItem<T>?> rows = [];
    private readonly HashSet<long> known = [];
    private int pagesWithoutNews;

    public IReadOnlyList<FeedItem<T>?> Rows => rows;

    /// <summary>The last one that was read. They count from 1.</summary>
    public int Page { get; private set; }

    public bool PagesEnded { get; private set; }

    public void AddPage(IReadOnlyList<FeedItem<T>> items)
    {
        var (rowsBefore, knownBefore) = (rows.Count, known.Count);
        foreach (var item in items)
        {
            // Pages are counted from the newest item, so whatever was written meanwhile pushes known ones into the next page.
            if (!known.Add(item.id))
                continue;

            if (isOwn(item))
                lastSeenId = Math.Max(lastSeenId, item.id);
            if (item.id == lastSeenId && rows.Count > rowsBefore)
                rows.Add(null);
            if (isShown(item))
                rows.Add(item);
        }

        Page++;
        pagesWithoutNews = known.Count > knownBefore ? 0 : pagesWithoutNews + 1;
        PagesEnded = items.Count == 0 || pagesWithoutNews == MaxPagesWithoutNews;
    }
}
