namespace Tarrowind.Bulwarth.World.Artifact;

/// <summary>What worn artifacts improve. Most powers are shares of what they improve.</summary>
public enum StatType
{
    CommandantSpeed = 1,
    WaveGoldReward = 2,
    WallHealth = 3,

    /// <summary>Seconds off every repair.</summary>
    TowerHeal = 4,

    /// <summary>Seconds off every production.</summary>
    ProductionTime = 5,

    ArcherDamage = 6,
    ThrowerDamage = 7,
    MagicianDamage = 8,

    /// <summary>Makes defenders ask for magic less often.</summary>
    MagicHealRequest = 9,
}
