namespace Tarrowind.GameCore.Features.DropItemSystem;

/// <summary>Makes the widget that carries it the place where won things fly to.</summary>
public abstract class DropItemReceiver : Component
{
    private DropItemSystem? system;

    /// <summary>Once for each thing that arrives.</summary>
    public event Block? OnItemDelivered;

    /// <summary>What is hidden gets nothing. Without it a hidden counter stays the place of its things.</summary>
    public bool UnregisterOnDisable { get; init; }

    public abstract string DropTag { get; }

    /// <summary>On the device screen.</summary>
    internal Vector2 DropPosition => Object.ToScreen(Object is Widget widget ? widget.Size / 2 : Vector2.Zero);

    /// <summary>Whether these things, which have its tag, are for it.</summary>
    public abstract bool TypeEquals(DropItemData itemData);

    public void ItemDelivered() => OnItemDelivered.SafeInvoke();

    protected override void OnCreated() => system = KRGC.Features.DropItemSystem();

    protected override void OnEnabled() => system?.RegisterReceiver(this);

    protected override void OnDisabled()
    {
        if (UnregisterOnDisable)
            system?.UnregisterReceiver(this);
    }

    protected override void OnDestroyed() => system?.UnregisterReceiver(this);
}
