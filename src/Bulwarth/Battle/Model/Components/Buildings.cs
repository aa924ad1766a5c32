namespace Tarrowind.Bulwarth.Battle.Model.Components.Buildings;

/// <summary>A building that is open. Others have <see cref="Locked"/> instead.</summary>
public struct Building;

/// <summary>A building that isn't open yet.</summary>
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

/// <summary>A building that makes items without the commandant, and keeps each until he fetches it.</summary>
public struct ItemProducer
{
    public InventoryItemType producedType;
}
