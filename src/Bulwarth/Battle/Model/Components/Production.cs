namespace Tarrowind.Bulwarth.Battle.Model.Components.Production;

/// <summary>A building that works on an item.</summary>
public struct ItemProduction;

/// <summary>What waits at the building.</summary>
public struct ProducedItem
{
    public InventoryItemType item;
}

/// <summary>The commandant is on an errand to a building.</summary>
public struct ProducesItem;

/// <summary>The commandant draws water or magic, and waits for it.</summary>
public struct WaitsFinish;
