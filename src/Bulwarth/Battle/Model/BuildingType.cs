namespace Tarrowind.Bulwarth.Battle.Model;

/// <summary>The buildings of the yard, by the ids of their configuration. These are the ids of their places as well.</summary>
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
