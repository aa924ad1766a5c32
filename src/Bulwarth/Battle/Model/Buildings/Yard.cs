namespace Tarrowind.Bulwarth.Battle.Model.Systems.Buildings;

/// <summary>What the buildings behind the wall have in common: where they stand, when they open, how quickly they work.</summary>
public sealed class Yard(
    BattleWorld world,
    GameConfiguration config,
    IBattleSaveState saveState,
    IUpgradingState upgrades,
    ArtifactManager artifacts,
    TutorialManager tutorial)
{
    private readonly Filter superProduction = world.Filter<SuperProductionBooster>();

    /// <summary>
    /// The furthest wave that the player has reached, counted across all castles. It unlocks most
    /// buildings, even in earlier castles.
    /// </summary>
    public int Wave => saveState.Wave;

    /// <summary>Seconds to train a defender.</summary>
    public float TrainingTime => WorkTime(BuildingType.Barracks);

    /// <summary>The wave that unlocks this kind of defender and its ammunition.</summary>
    public int UnlockWave(WallUnitType unit) => config.Unit(unit).unlockLevel;

    public bool IsInThisCastle(BuildingType type) => saveState.Castle >= Record(type).castleToUnlock;

    /// <summary>Creates the building, without opening it yet.</summary>
    public Entity Build<T>(BuildingType type) where T : struct
    {
        var site = Record(type).coordinates[saveState.Castle - 1];
        var building = world.NewEntityWithId();
        world.Add<T>(building);
        world.Set(building, new Castle { id = saveState.Castle });
        world.Set(building, new EntrancePosition { position = new Vector3(site.entryX, site.entryY, 0) });
        world.Set(building, new Placement { placeId = (long)type });
        return building;
    }

    /// <summary>Opens a building that makes items on its own.</summary>
    public void Open(Entity building, InventoryItemType product)
    {
        world.Add<Building>(building);
        world.Set(building, new ItemProducer { producedType = product });
    }

    /// <summary>Opens the building if its wave has come, or else locks it. True if it's open.</summary>
    public bool TryOpen(Entity building, InventoryItemType product, int unlockWave)
    {
        if (Wave >= unlockWave)
            Open(building, product);
        else
            world.Set(building, new Locked { untilWave = unlockWave });
        return Wave >= unlockWave;
    }

    /// <summary>Blocks the buildings until the tutorial has passed the step, but only in the given wave.</summary>
    public void WaitForLesson(Filter buildings, int wave, LessonStep step)
    {
        if (Wave != wave)
            return;
        if (tutorial.CurrentStepInMain() > step)
            world.DelFromAll<Blocked>(buildings);
        else
            world.AddToAll<Blocked>(buildings);
    }

    /// <summary>Seconds to make an item. Artifacts may bring it down to 0 or less.</summary>
    public float ProductionTime(Entity building) =>
        WorkTime((BuildingType)world.Get<Placement>(building).placeId) - artifacts.GetValueForStat(StatType.ProductionTime);

    private BuildingBase Record(BuildingType type) => config.collections.buildings[(int)type];

    private float WorkTime(BuildingType type)
    {
        var level = upgrades.GetStorageByKey(saveState.Castle).ProductionLevel;
        var seconds = Record(type).productionTime.At(saveState.Castle, level);
        return superProduction.IsEmpty
            ? seconds
            : seconds / config.Booster(BoosterType.SuperProduction).multiplier;
    }
}
