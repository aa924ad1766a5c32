/*
 * Holds one castle's upgrade levels in a single int array indexed by the numeric value of
 * UpgradeType. The named properties and Level return references into that array, so assigning or
 * incrementing through them changes the stored level directly. Read and Write convert the levels
 * from and to JSON through one shared table of keys, which keeps loading and saving in step.
 */
namespace Tarrowind.Bulwarth.World.Upgrading;

/// <summary>The upgrades bought for one castle: the level of each.</summary>
public sealed class UpgradesStorage
{
    /// <summary>
    /// Pairs each JSON key with its level. The keys are the save format, so changing the spelling
    /// of one would lose that level from existing saves. A type missing here would still work in
    /// memory but be neither written nor loaded.
    /// </summary>
    private static readonly (string Key, UpgradeType Upgrade)[] saved =
    [
        ("archer_lvl", UpgradeType.Archer),
        ("magician_lvl", UpgradeType.Magician),
        ("thrower_lvl", UpgradeType.Thrower),
        ("wall_lvl", UpgradeType.Wall),
        ("tower_heal_lvl", UpgradeType.TowerHeal),
        ("production_lvl", UpgradeType.Production),
        ("extra_slots", UpgradeType.ExtraSlot),
        ("add_units_dmg", UpgradeType.AddUnitsDmg),
        ("mine_capacity", UpgradeType.GoldMineCapacity),
        ("mine_speed", UpgradeType.GoldMineSpeed),
        ("mine_second_to_fill", UpgradeType.GoldMineSecondToFill),
        ("archer_critical_hit_lvl", UpgradeType.ArcherCriticalHitLvl),
        ("archer_probality_critical_hit_lvl", UpgradeType.ArcherProbabilityCriticalHitLvl),
        ("thrower_critical_hit_lvl", UpgradeType.ThrowerCriticalHitLvl),
        ("thrower_probality_critical_hit_lvl", UpgradeType.ThrowerProbabilityCriticalHitLvl),
        ("magician_critical_hit_lvl", UpgradeType.MagicianCriticalHitLvl),
        ("magician_probality_critical_hit_lvl", UpgradeType.MagicianProbabilityCriticalHitLvl),
    ];

    /// <summary>
    /// Sized by the highest type that has a slot. A new type with a greater value needs a larger
    /// array, or Level throws for it.
    /// </summary>
    private readonly int[] levels = new int[(int)UpgradeType.MagicianProbabilityCriticalHitLvl + 1];

    /// <summary>Skill points spent on this castle since the game was started. Not saved.</summary>
    public int SkillPoints { get; set; }

    public ref int ArcherLevel => ref Level(UpgradeType.Archer);

    public ref int ThrowerLevel => ref Level(UpgradeType.Thrower);

    public ref int MagicianLevel => ref Level(UpgradeType.Magician);

    public ref int WallLevel => ref Level(UpgradeType.Wall);

    public ref int TowerHealLevel => ref Level(UpgradeType.TowerHeal);

    public ref int ProductionLevel => ref Level(UpgradeType.Production);

    public ref int AddUnitsDmg => ref Level(UpgradeType.AddUnitsDmg);

    public ref int GoldMineCapacity => ref Level(UpgradeType.GoldMineCapacity);

    public ref int GoldMineSpeed => ref Level(UpgradeType.GoldMineSpeed);

    public ref int GoldMineSecondToFill => ref Level(UpgradeType.GoldMineSecondToFill);

    public ref int ArcherProbabilityCriticalHitLvl => ref Level(UpgradeType.ArcherProbabilityCriticalHitLvl);

    public ref int ThrowerProbabilityCriticalHitLvl => ref Level(UpgradeType.ThrowerProbabilityCriticalHitLvl);

    public ref int MagicianProbabilityCriticalHitLvl => ref Level(UpgradeType.MagicianProbabilityCriticalHitLvl);

    /// <summary>
    /// 0 for <see cref="UpgradeType.AllUnitUpgradesProbabilityCriticalHitLvl"/>, which has no level of its own.
    /// </summary>
    public int GetLevelByType(UpgradeType upgrade) => (uint)upgrade < levels.Length ? levels[(int)upgrade] : 0;

    /// <summary>
    /// Adds a level. <see cref="UpgradeType.AllUnitUpgradesProbabilityCriticalHitLvl"/> adds one for each kind of defender.
    /// </summary>
    public void Raise(UpgradeType upgrade)
    {
        if (upgrade != UpgradeType.AllUnitUpgradesProbabilityCriticalHitLvl)
        {
            Level(upgrade)++;
            return;
        }

        // These increments go through ref properties into the array: levels 2, 0 and 1 become 3, 1
        // and 2.
        ArcherProbabilityCriticalHitLvl++;
        ThrowerProbabilityCriticalHitLvl++;
        MagicianProbabilityCriticalHitLvl++;
    }

    internal static UpgradesStorage Read(JSONNode json)
    {
        var storage = new UpgradesStorage();
        // Goes by key, not by enum number, so renumbering UpgradeType leaves saved levels
        // readable.
        foreach (var (key, upgrade) in saved)
            storage.Level(upgrade) = json[key].AsInt();
        return storage;
    }

    internal void Write(JSONNode json)
    {
        foreach (var (key, upgrade) in saved)
            json[key] = Level(upgrade);
    }

    /// <summary>
    /// Unlike GetLevelByType, this has no range check: a type outside the array throws
    /// IndexOutOfRangeException.
    /// </summary>
    private ref int Level(UpgradeType upgrade) => ref levels[(int)upgrade];
}
