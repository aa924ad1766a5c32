namespace Tarrowind.Bulwarth.Battle.Model;

/// <summary>Super boosters are chosen before a battle and last all through it; the other two are used in mid-battle.</summary>
public enum BoosterType
{
    SuperSpeed = 0,
    SuperDamage = 1,
    SuperProduction = 2,
    MagicWand = 3,
    Hurricane = 4,
}
