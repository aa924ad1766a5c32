namespace Tarrowind.Bulwarth.Battle.Model;

/// <summary>The buildings of the yard. The values are their ids in the configuration, and their place ids in battle.</summary>
public enum BuildingType
{
    Barracks = 101,
    Hospital = 102,
    Armory = 103,
    Guild = 104,
    Warehouse = 105,
    Well = 106,
    Obelisk = 107,
}
