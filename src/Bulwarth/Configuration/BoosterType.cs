namespace Tarrowind.Bulwarth.Battle.Model;

/// <summary>The first three are chosen before a battle, the others are used in it.</summary>
public enum BoosterType
{
    SuperSpeed = 0,
    SuperDamage = 1,
    SuperProduction = 2,
    MagicWand = 3,
    Hurricane = 4,
}
