namespace Tarrowind.GameCore.Features.DropItemSystem;

/// <summary>Gives the flying things of one tag their pictures, and uses them again.</summary>
public abstract class DropItemViewBuilder : Component
{
    private readonly Queue<DropItemView> viewPool = [];
    private DropItemSystem? system;

    public abstract string DropTag { get; }

    /// <summary>One that nobody sees yet. None for things that it does not know.</summary>
    public DropItemView? TakeItem(DropItemData itemData, Widget parent)
    {
        var sprite = TakeSprite(itemData);
        if (sprite.IsNone)
            return null;
        DropItemView? view;
        // Some have ended with the screen on which they flew.
        while (viewPool.TryDequeue(out view) && view.IsGone) { }
        view = parent.Add(view ?? new DropItemView());
        view.Sprite = sprite;
        view.Alpha = 0;
        view.Active = true;
        return view;
    }

    /// <summary>Takes back what has arrived.</summary>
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
