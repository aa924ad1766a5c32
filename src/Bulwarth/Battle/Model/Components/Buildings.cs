namespace Tarrowind.Bulwarth.Battle.Model.Components.Buildings;

/// <summary>A building that works. One that is locked has only its place.</summary>
public struct Building;

public struct Barracks;

public struct Hospital;

public struct Armory;

public struct Guild;

public struct Warehouse;

public struct Well;

public struct Obelisk;

public struct ItemProducer
{
    /// <summary>Seconds, by the level of the upgrade.</summary>
    public float[] productionDuration;

    public InventoryItemType producedType;
}
