namespace Tarrowind.Bulwarth.Battle.Model.Components.Inventory;

/// <summary>The commandant's hands.</summary>
public struct Inventory
{
    public List<Entity> slots;
}

/// <summary>One hand. The components in <see cref="Items"/> say what it holds.</summary>
public struct InventorySlot;

/// <summary>The hand is letting go of its item, or didn't have the one that was needed. For the views, which remove it.</summary>
public struct Dropped;

/// <summary>The player has thrown the item away. Removed with <see cref="Dropped"/>.</summary>
public struct ForceDropped;

/// <summary>The hand is letting go of its item, which no longer counts as held.</summary>
public struct LetsGo;
