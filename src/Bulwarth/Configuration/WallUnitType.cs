namespace Tarrowind.Bulwarth.Battle.Model;

/// <summary>The kinds of defenders, by the ids of their configuration.</summary>
public enum WallUnitType
{
    None = 0,
    Archer = 1,
    Thrower = 2,
    Magician = 3,
}
