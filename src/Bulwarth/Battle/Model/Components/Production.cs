namespace Tarrowind.Bulwarth.Battle.Model.Components.Production;

/// <summary>A building that is making an item.</summary>
public struct ItemProduction;

/// <summary>The finished item that waits at a building.</summary>
public struct ProducedItem
{
    public InventoryItemType item;
}

/// <summary>The commandant is on an errand to a building.</summary>
public struct ProducesItem;

/// <summary>The commandant waits while the well or the obelisk makes his item.</summary>
public struct WaitsFinish;
