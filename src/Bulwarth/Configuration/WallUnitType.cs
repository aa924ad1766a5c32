namespace Tarrowind.Bulwarth.Battle.Model;

/// <summary>The kinds of defenders. The values are their ids in the configuration.</summary>
public enum WallUnitType
{
    None = 0,
    Archer = 1,
    Thrower = 2,
    Magician = 3,
}
