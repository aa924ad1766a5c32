namespace Tarrowind.Bulwarth.World.Tutorial;

/// <summary>The steps of the main tutorial that the code refers to, by their number in the script.</summary>
public enum LessonStep
{
    TapFirstArcher = 2,
    PlaceSecondArcher = 6,
    Arrows = 7,
    Commandant = 8,
    PraiseForSupplies = 11,
    Thrower = 16,
    TakeFromMine = 20,
    Magician = 22,
    Hospital = 31,
    RepairTower = 35,
    MagicWand = 43,
    SecondCastle = 46,

    /// <summary>The tutorial is completed or not in use. Compares as later than every step.</summary>
    None = int.MaxValue,
}
