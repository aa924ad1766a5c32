namespace Tarrowind.GameCore.Features.DropItemSystem;

/// <summary>Provides the views of the flying items with one tag, and reuses them.</summary>
public abstract class DropItemViewBuilder : Component
{
    private readonly Queue<DropItemView> viewPool = [];
    private DropItemSystem? system;

    public abstract string DropTag { get; }

    /// <summary>Returns a view that is still transparent; null if this builder has no picture for the items.</summary>
    public DropItemView? TakeItem(DropItemData itemData, Widget parent)
    {
        var sprite = TakeSprite(itemData);
        if (sprite.IsNone)
            return null;
        DropItemView? view;
        // Skips views that were destroyed with the screen on which they flew.
        while (viewPool.TryDequeue(out view) && view.IsGone) { }
        view = parent.Add(view ?? new DropItemView());
        view.Sprite = sprite;
        view.Alpha = 0;
        view.Active = true;
        return view;
    }

    /// <summary>Takes back the view of an item that has arrived.</summary>
    public void AddItem(DropItemView view)
    {
        view.Active = false;
        viewPool.Enqueue(view);
    }

    protected abstract SpriteId TakeSprite(DropItemData itemData);

    protected override void OnCreated() => system = KRGC.Features.DropItemSystem();

    protected override void OnEnabled() => system?.RegisterViewBuilder(this);

    protected override void OnDestroyed()
    {
        system?.UnregisterViewBuilder(this);
        foreach (var view in viewPool)
            view.Destroy();
    }
}
