namespace Tarrowind.Bulwarth.World.Artifact;

/// <summary>The values that worn artifacts improve, by a percentage unless noted.</summary>
public enum StatType
{
    CommandantSpeed = 1,
    WaveGoldReward = 2,
    WallHealth = 3,

    /// <summary>Seconds off every repair.</summary>
    TowerHeal = 4,

    /// <summary>Seconds off the production of every item.</summary>
    ProductionTime = 5,

    ArcherDamage = 6,
    ThrowerDamage = 7,
    MagicianDamage = 8,

    /// <summary>Makes defenders ask for magic less often.</summary>
    MagicHealRequest = 9,
}
