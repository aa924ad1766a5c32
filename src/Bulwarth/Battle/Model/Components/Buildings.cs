namespace Tarrowind.Bulwarth.Battle.Model.Components.Buildings;

/// <summary>A building that works. One that is locked has only its place.</summary>
public struct Building;

/// <summary>A building that does not work yet.</summary>
public struct Locked
{
    public int untilWave;
}

public struct Barracks;

public struct Hospital;

public struct Armory;

public struct Guild;

public struct Warehouse;

public struct Well;

public struct Obelisk;

/// <summary>Makes items on its own, and keeps each until the commandant has fetched it.</summary>
public struct ItemProducer
{
    public InventoryItemType producedType;
}
