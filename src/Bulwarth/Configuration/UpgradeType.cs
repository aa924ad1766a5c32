namespace Tarrowind.Bulwarth.World.Upgrading;

/// <summary>What the player improves in the city. The values up to 17 are also the ids of the price lists.</summary>
public enum UpgradeType
{
    Archer = 1,
    Thrower = 2,
    Magician = 3,
    Wall = 4,
    TowerHeal = 5,
    Production = 6,
    ExtraSlot = 7,
    AddUnitsDmg = 8,
    GoldMineCapacity = 9,
    GoldMineSpeed = 10,
    GoldMineSecondToFill = 11,
    ArcherCriticalHitLvl = 12,
    ThrowerCriticalHitLvl = 13,
    MagicianCriticalHitLvl = 14,
    ArcherProbabilityCriticalHitLvl = 15,
    ThrowerProbabilityCriticalHitLvl = 16,
    MagicianProbabilityCriticalHitLvl = 17,

    /// <summary>Raises the chance of critical hits for all three kinds of defenders, at the archers' price.</summary>
    AllUnitUpgradesProbabilityCriticalHitLvl = 18,
}

public static class UpgradeTypes
{
    /// <summary>The upgrade whose level and prices apply. For the critical hits of all defenders, it's the archers'.</summary>
    public static UpgradeType Leader(this UpgradeType upgrade) => upgrade == UpgradeType.AllUnitUpgradesProbabilityCriticalHitLvl
        ? UpgradeType.ArcherProbabilityCriticalHitLvl
        : upgrade;
}
