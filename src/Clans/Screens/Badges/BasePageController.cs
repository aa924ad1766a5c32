namespace Tarrowind.Clans.Screens.Badges;

/// <summary>A list of badges. Each update reuses the cells in the same order.</summary>
/// <param name="makeCell">Creates a cell.</param>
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

    /// <summary>Calls <see cref="SpawnBadge"/> for each badge to show, and fills the cell.</summary>
    protected abstract void SpawnBadges();

    /// <summary>Called after <see cref="SpawnBadges"/>.</summary>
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
