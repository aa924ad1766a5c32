namespace Tarrowind.Bulwarth.Battle.Model.Components.Inventory;

/// <summary>The commandant's hands.</summary>
public struct Inventory
{
    public List<Entity> slots;
}

/// <summary>One hand. What it holds, the components of <see cref="Items"/> tell.</summary>
public struct InventorySlot;

/// <summary>Its item is leaving the hand. For the views, which remove it.</summary>
public struct Dropped;

/// <summary>The player has thrown the item away. Removed with <see cref="Dropped"/>.</summary>
public struct ForceDropped;

/// <summary>The hand is opening. What it holds no longer counts as held.</summary>
public struct LetsGo;
