namespace Tarrowind.GameCore.Features.DropItemSystem;

/// <summary>Turns its widget into a target for flying items.</summary>
public abstract class DropItemReceiver : Component
{
    private DropItemSystem? system;

    /// <summary>Raised for each item that arrives.</summary>
    public event Block? OnItemDelivered;

    /// <summary>Whether the widget stops receiving items while it is hidden.</summary>
    public bool UnregisterOnDisable { get; init; }

    public abstract string DropTag { get; }

    /// <summary>Where the items fly to, on the device screen.</summary>
    internal Vector2 DropPosition => Object.ToScreen(Object is Widget widget ? widget.Size / 2 : Vector2.Zero);

    /// <summary>Whether this receiver accepts these items, whose tag already matches.</summary>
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
