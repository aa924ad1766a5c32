/*
 * Turns each SpawnWallUnit order into a defender. Run settles his kind, builds him with Create,
 * adds critical hits and a position, and then hands him the platform and the request of the
 * spawner, the entity that carried the order. The kind may come from the wave, the platform or the
 * draw of GenerateNextUnitTypeSystem. Upgrade levels and artifacts are read only here, so later
 * changes to them don't reach a defender who already exists.
 */
namespace Tarrowind.Bulwarth.Battle.Model.Systems.Units;

/// <summary>Creates new defenders, and applies the player's upgrades and artifacts to them.</summary>
public sealed class SpawnWallUnitSystem(
    BattleWorld world,
    GameConfiguration config,
    IBattleSaveState saveState,
    IUpgradingState upgrades,
    ArtifactManager artifacts) : ISystem
{
    private readonly Filter unitsToSpawn = world.Filter<SpawnWallUnit>();
    private readonly Filter typeGenerators = world.Filter<UnitTypeGenerator>().With<UnitType>();
    private readonly Filter totalUnits = world.Filter<WallUnit>();

    /// <summary>Creates a defender without a platform and without critical hits.</summary>
    public static Entity Create(BattleWorld world, int castle, WallUnitType type, WallUnitBase data, float damage)
    {
        var unit = world.NewEntityWithId();
        world.Set(unit, new Castle { id = castle });
        world.Set(unit, new UnitType { type = type });
        world.Set(unit, new WallUnit { minAttackDuration = data.minUseTime, maxAttackDuration = data.maxUseTime });
        world.Set(unit, new AttackRadius { distance = data.attackRadius });
        world.Set(unit, new Movable { moveSpeed = data.moveSpeed });
        world.Set(unit, new Combatant { dps = damage });
        world.Add<CanAttack>(unit);
        // DamagePerSecond and the systems that set the multipliers use Get on these three without
        // checking, so a defender needs them from the start.
        world.Add<UnitTowerAttackMultiplier>(unit);
        world.Add<UnitEndItemAttackMultiplier>(unit);
        world.Add<UnitBoosterAttackMultiplier>(unit);
        return unit;
    }

    public void Run()
    {
        foreach (var spawner in unitsToSpawn)
        {
            // The request for ammunition that is passed on below is for arrows, so this defender
            // must be an archer. The drawn kind isn't used up.
            var type = world.Has<RequiresAmmo>(spawner) ? WallUnitType.Archer : GetUnitType(spawner);
            // No kind has been drawn yet: the order waits for the next tick.
            if (type == WallUnitType.None)
                continue;

            var data = config.Unit(type);
            // GetUnitType asks whether any defender exists, so the kind must be settled before
            // this call adds one.
            var unit = Create(world, saveState.Castle, type, data, GetDamage(type, data));
            world.Set(unit, GetCriticalHit(type));
            world.Set(unit, new Position { position = world.Get<SpawnWallUnit>(spawner).spawnPosition });
            // Completes the order. The spawn position had to be read before this.
            world.Del<SpawnWallUnit>(spawner);
            TakePlatform(unit, spawner);
            TakeRequest(unit, spawner);
        }
    }

    /// <summary>In the wave that introduces a new kind, the first defender is of that kind, so that the player sees it.</summary>
    private WallUnitType GetUnitType(Entity spawner)
    {
        // True whenever there are no defenders, not just at the start of the wave: if all are
        // gone, the next one is of the new kind again.
        var isFirst = totalUnits.IsEmpty;
        // These two rules come before special platforms and the drawn kind, which have no say in
        // such a wave.
        if (IsNewInThisWave(WallUnitType.Thrower))
            return isFirst ? WallUnitType.Thrower : WallUnitType.Archer;
        if (IsNewInThisWave(WallUnitType.Magician))
            return isFirst ? WallUnitType.Magician : WallUnitType.Thrower;
        if (world.TryGet<SpecialPlatform>(spawner, out var platform) && platform.unitType != WallUnitType.None)
            return platform.unitType;

        var generator = typeGenerators.First;
        if (!world.TryGet<UnitType>(generator, out var next))
            return WallUnitType.None;
        // Makes room for the next draw. A second order in the same run finds no kind here and has
        // to wait.
        world.Del<UnitType>(generator);
        return next.type;
    }

    private bool IsNewInThisWave(WallUnitType kind) => saveState.Wave == config.Unit(kind).unlockLevel;

    private float GetDamage(WallUnitType type, WallUnitBase data)
    {
        var levels = upgrades.GetStorageByKey(saveState.Castle);
        // Every kind other than archer and thrower counts as a magician here.
        var (level, artifact) = type switch
        {
            WallUnitType.Archer => (levels.ArcherLevel, StatType.ArcherDamage),
            WallUnitType.Thrower => (levels.ThrowerLevel, StatType.ThrowerDamage),
            _ => (levels.MagicianLevel, StatType.MagicianDamage),
        };
        var ownDamage = data.dps.At(saveState.Castle, level);
        var damageOfAll = config.data.unitsCommon.addDps.At(saveState.Castle, levels.AddUnitsDmg);
        // The artifact's value is a fraction of the sum: 10 own damage, 2 for all defenders and
        // 0.25 give 15.
        return (ownDamage + damageOfAll) * (1 + artifacts.GetValueForStat(artifact));
    }

    private CriticalHit GetCriticalHit(WallUnitType type)
    {
        // UpgradeType lists the strengths, and also the chances, in the order of WallUnitType.
        var strength = UpgradeType.ArcherCriticalHitLvl + (type - WallUnitType.Archer);
        var chance = UpgradeType.ArcherProbabilityCriticalHitLvl + (type - WallUnitType.Archer);
        var levels = upgrades.GetStorageByKey(saveState.Castle);
        // The whole UpgradeType value, not the distance from the archer's, looks up the entry in
        // each collection.
        return new CriticalHit
        {
            hit = config.collections.UpgradeCriticalHitUnits[(int)strength]
                .criticalHitLvl.At(saveState.Castle, levels.GetLevelByType(strength)),
            probability = config.collections.UpgradesProbabilityCriticalHitUnits[(int)chance]
                .probabilityCriticalHitLvl.At(saveState.Castle, levels.GetLevelByType(chance)),
        };
    }

    /// <summary>Assigns a defender to the platform on which he was spawned. One from the barracks waits to be sent.</summary>
    private void TakePlatform(Entity unit, Entity spawner)
    {
        if (world.TryGet<BattlePlatform>(spawner, out var platform))
            world.Station(unit, platform.platformId);
    }

    /// <summary>
    /// Moves the request from the spawner to the defender, so that the next one spawned there
    /// doesn't inherit it. UpdateTiming makes his waiting time start. The ammunition becomes
    /// arrows, whatever type the spawner had.
    /// </summary>
    private void TakeRequest(Entity unit, Entity spawner)
    {
        if (world.Has<RequiresAmmo>(spawner))
        {
            world.Set(unit, new RequiresAmmo { type = InventoryItemType.Arrows });
            world.Add<UpdateTiming>(unit);
            world.Del<RequiresAmmo>(spawner);
        }

        if (world.Has<RequiresFirstAid>(spawner))
        {
            world.Add<RequiresFirstAid>(unit);
            world.Add<UpdateTiming>(unit);
            world.Del<RequiresFirstAid>(spawner);
        }
    }
}
