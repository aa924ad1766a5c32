namespace Tarrowind.Clans.Screens.Badges;

/// <summary>A list of badges. Its cells are made once and come back in the same order whenever it is filled anew.</summary>
/// <param name="makeCell">Makes one more cell.</param>
public abstract class BasePageController<TBadge, TObjectBadge>(IBadgesStorage<TBadge> storage, Func<TObjectBadge> makeCell)
    : Column
    where TBadge : class, IBadge
    where TObjectBadge : BaseBadgeController<TBadge>
{
    private readonly List<TObjectBadge> cells = [];
    private int spawnedCount;

    protected IBadgesStorage<TBadge> Storage => storage;

    public void UpdateBadges()
    {
        spawnedCount = 0;
        SpawnBadges();
        foreach (var spare in cells.Skip(spawnedCount))
            spare.Active = false;
        UpdateView();
    }

    /// <summary>Calls <see cref="SpawnBadge"/> for all that the page shows, and gives the cells their data.</summary>
    protected abstract void SpawnBadges();

    /// <summary>Follows the spawning.</summary>
    protected virtual void UpdateView() { }

    protected TObjectBadge SpawnBadge(Widget root)
    {
        if (spawnedCount == cells.Count)
            cells.Add(makeCell());
        var cell = cells[spawnedCount++];
        cell.Active = true;
        return root.Add(cell);
    }
}
