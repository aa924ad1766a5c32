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
    private const int MaxPagesWithoutNews = 25;

    private readonly List<FeedItem<T>?> rows = [];
    private readonly List<FeedItem<T>> items = [];
    private readonly HashSet<long> known = [];
    private readonly HashSet<FeedItem<T>> hidden = [];
    private int pagesWithoutNews;
    private bool isPastNews;

    public IReadOnlyList<FeedItem<T>?> Rows => rows;

    /// <summary>The last one that was read. They count from 1.</summary>
    public int Page { get; private set; }

    public bool PagesEnded { get; private set; }

    public void AddPage(IReadOnlyList<FeedItem<T>> page)
    {
        var knownBefore = known.Count;
        foreach (var item in page)
        {
            // Pages are counted from the newest item, so whatever was written meanwhile pushes known ones into the next page.
            if (!known.Add(item.id))
                continue;

            items.Add(item);
            if (!isShown(item))
                hidden.Add(item);
            AddRow(item);
        }

        Page++;
        pagesWithoutNews = known.Count > knownBefore ? 0 : pagesWithoutNews + 1;
        PagesEnded = page.Count == 0 || pagesWithoutNews == MaxPagesWithoutNews;
    }

    /// <summary>Gives a row to the items that could not be shown when their page came, and can be now.</summary>
    /// <returns>The places of the new rows, in ascending order.</returns>
    public IReadOnlyList<int> ShowArrived()
    {
        if (hidden.RemoveWhere(isShown) == 0)
            return [];

        FeedItem<T>?[] before = [.. rows];
        rows.Clear();
        isPastNews = false;
        items.ForEach(AddRow);
        List<int> added = [];
        for (var i = 0; i < rows.Count; i++)
            if (rows[i] != before.ElementAtOrDefault(i - added.Count) || i - added.Count == before.Length)
                added.Add(i);
        return added;
    }

    private void AddRow(FeedItem<T> item)
    {
        // The newest item that was seen may be missing: the filters hide it, or it has been deleted.
        if (!isPastNews && (item.id <= lastSeenId || isDeed(item)))
        {
            isPastNews = true;
            if (rows.Count > 0)
                rows.Add(null);
        }

        if (!hidden.Contains(item))
            rows.Add(item);
    }
}
