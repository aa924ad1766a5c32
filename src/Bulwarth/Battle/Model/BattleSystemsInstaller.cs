/*
 * Builds the rule objects of one battle and puts them in their running order, but runs none of
 * them. Create reads the player's managers, makes the two helpers that several rules share, and
 * passes both to the constructors along with the world and state. The rules shown here don't call
 * each other: one leaves components on entities or values in the state, and another picks them up,
 * so the place in the list decides when a change is noticed. Each call of Create makes a new set
 * of rules around the same world, state, layout and tasks, which BattleSession prepares before it
 * creates the installer.
 */
using Tarrowind.Bulwarth.Battle.Model.Systems;
using Tarrowind.Bulwarth.Battle.Model.Systems.Buildings;
using Tarrowind.Bulwarth.Battle.Model.Systems.Booster;
using Tarrowind.Bulwarth.Battle.Model.Systems.Commandants;
using Tarrowind.Bulwarth.Battle.Model.Systems.Enemies;
using Tarrowind.Bulwarth.Battle.Model.Systems.GoldHeap;
using Tarrowind.Bulwarth.Battle.Model.Systems.Inventories;
using Tarrowind.Bulwarth.Battle.Model.Systems.Movements;
using Tarrowind.Bulwarth.Battle.Model.Systems.Sequencing;
using Tarrowind.Bulwarth.Battle.Model.Systems.Tasks;
using Tarrowind.Bulwarth.Battle.Model.Systems.Tower;
using Tarrowind.Bulwarth.Battle.Model.Systems.Units;

namespace Tarrowind.Bulwarth.Battle.Model.Installers;

/// <summary>Creates the rules of a battle, with all that they need.</summary>
public sealed class BattleSystemsInstaller(
    BattleWorld world, BattleState state, CastleLayout layout, IReadOnlyList<WaveTask> tasks, WorldManagers player)
{
    /// <summary>
    /// All rules of a battle, in the order in which they run. Later rules see a change in the same tick, earlier
    /// ones in the next. Rules that set up the field do that once, in the same order.
    /// </summary>
    public IReadOnlyList<ISystem> Create()
    {
        // Rules look up their numbers here while the battle runs, such as a booster's unlock wave
        // or an enemy's speed, so they depend on this object throughout the battle.
        var config = player.Config;
        // Keep the concrete type: UpdateBoosterAmountSystem asks for a BattleSaveState, while
        // rules such as UseHurricaneBoosterSystem take only the IBattleSaveState interface.
        var saveState = player.Battles;
        // The reward draw and the rules that need chance share this one source. The numbers that
        // each gets therefore depend on who drew before it, and moving or adding a rule that draws
        // can change the results of others.
        var random = player.Random;
        // State is read once, here. If the upgrades manager replaced it during the battle, the
        // rules would keep the one they were given.
        var upgrades = player.Upgrades.State;
        var artifacts = player.Artifacts;
        // Goes to the yard as well as to single rules. TutorialBoosterSystem, for example,
        // compares the current step with the magic wand's to decide whether to prepare its special
        // wave.
        var tutorial = player.Tutorial;
        // The building rules share this yard. It has to exist before the list is built, because
        // ArmorySystem asks it for the unlock wave in a field initializer, which runs during
        // construction, before any Initialize.
        var yard = new Yard(world, config, saveState, upgrades, artifacts, tutorial);
        // Victory and defeat get the same draw, so a change to how it works affects both endings
        // of a battle.
        var reward = new RewardDraw(state, config, saveState, artifacts, random);
        // Check what a rule reads and writes before moving it. UpdateBoosterAmountSystem writes
        // the stock that CheckBoostersAvailabilitySystem reads next; swapped, a tap would be
        // judged by the stock of the tick before. UseHurricaneBoosterSystem leaves its damage in
        // ApplyDamage, so it stands above ApplyDamageSystem. TutorialBoosterSystem changes
        // platforms, enemies and walls in Initialize, so it must stay below the rules that create
        // them. A timer that the magic wand sets to zero waits for the next tick, as
        // TimerUpdateSystem has already run.
        return
        [
            new TimerUpdateSystem(world),

            // Setting up the field.
            new CreateWallSystem(world, config, saveState, upgrades, artifacts),
            new CreateTaskSystem(world, tasks),
            new CreateEnemiesSystem(world, config, layout.Enemies, saveState, random),
            new CreateGoldGuaranteeSystem(world),
            new CreateTrophyGuaranteeSystem(world),
            new CreateBattlePlatformSystem(world, config, layout.Platforms, saveState),
            new CreateCommandantSystem(world, config, saveState, artifacts),
            new CreateInventorySystem(world, config, saveState),
            new CreatePermanentBoostersSystem(world, state, config, saveState),

            // What the player taps: buildings and platforms join a queue, and the commandant is sent to the first.
            new BattlePlatformForcedClickSystem(world),
            new PerformsActionSystem(world),
            new PlacementSequencingSystem(world),
            new BarracksSystem(world, yard, tutorial),
            new ArmorySystem(world, yard),
            new GuildSystem(world, yard),
            new WarehouseSystem(world, yard),
            new HospitalSystem(world, yard, config),
            new WellSystem(world, yard, config, saveState),
            new ObeliskSystem(world, yard),
            new CancellationByClickSystem(world),
            new WellItemProductionSystem(world, yard),
            new ObeliskItemProductionSystem(world, yard),
            new ItemProductionSystem(world, yard),
            new TakeProducedItemSystem(world, tutorial),
            new SequencingSystem(world),
            new SequencingCancellationSystem(world),

            // Defenders: what they ask for, whom they hit, where they go.
            new GenerateNextUnitTypeSystem(world, config, saveState, random),
            new SpawnWallUnitSystem(world, config, saveState, upgrades, artifacts),
            new WallUnitClickSystem(world),
            new BattlePlatformClickSystem(world, tutorial),
            new WallUnitStartUseItemSystem(world, config, saveState, random),
            new WallUnitInventorySystem(world, config, saveState, artifacts, random),
            new WallUnitTimingSystem(world, config, saveState),
            new UnitItemsEndSystem(world),
            new DropInventoryItemSystem(world),
            new UnitAttackTowerBonusSystem(world, config),
            new SelectEnemyForAttackSystem(world, layout.Enemies),
            new WallUnitCriticalHitSystem(world, random),
            new UnitShotSystem(world),
            new EnemyShotSystem(world, layout.Enemies),
            new UnitBoosterDamageMultiplySystem(world, config),
            new WallUnitAttackSystem(world, layout.Enemies),
            new WallUnitTowerDestroyingSystem(world),
            new WallUnitComebackSystem(world, config, saveState),
            new WallUnitInterruptMoveSystem(world, config, saveState),
            new PlatformDeadUnitSystem(world),
            new EnemiesAttackSystem(world),

            // The commandant walks, arrives, and hands over what he carries.
            new CommandantVictorySystem(world),
            new CommandantStoppingSystem(world),
            new UnitMoveSystem(world),
            new UnitMarkerSystem(world),
            new SupplyAmmoSystem(world),
            new SupplyFirstAidSystem(world),
            new SupplyWaterSystem(world),
            new SupplyMagicHealSystem(world),
            new CommandantGoHomeSystem(world, config, saveState),
            new GridWaypointSystem(world, layout.Grid),
            new CheckStoreSystem(world),

            // Boosters. Then the tick's damage is applied, enemies die, and their loot appears on the field.
            new UpdateBoosterAmountSystem(world, saveState),
            new CheckBoostersAvailabilitySystem(world, config, saveState),
            new TakeHurricaneBoosterSystem(world, state),
            new TakeMagicWandBoosterSystem(world, state),
            new UseMagicWandBoosterSystem(world),
            new UseHurricaneBoosterSystem(world, config, saveState, layout.Enemies),
            new InventoryTutorialSystem(world, config, saveState),
            new UnitAttackResolveSystem(world),
            new EnemiesAttackResolveSystem(world),
            new UnitHealthAttackMultiplySystem(world, config),
            new ApplyDamageSystem(world),
            new EnemiesMoveSystem(world, config, layout.Enemies),
            new UpdateEnemiesReadySystem(world),
            new EnemiesDieSystem(world, random, saveState, config),
            new GoldHeapSystem(world, state, config),
            new TutorialBoosterSystem(world, config, saveState, tutorial),
            new TrophySystem(world, state, config),
            new HintSystem(world),
            new TotalEnemiesHealthSystem(world),

            // Towers break, burn and are repaired.
            new TowerDamageSelectSystem(world, config, saveState, tutorial, random),
            new TowerDestroyPreparationSystem(world),
            new TowerFireSelectSystem(world, config, saveState, random),
            new TowerDamageApplySystem(world),
            new TowerDamageHealSystem(world, config, upgrades, saveState),
            new TowerDamageTimeToHealSystem(world, config, upgrades, artifacts, saveState),
            new TowerDamageHealerSystem(world),

            // The end. Tasks come first: one that fails as the last enemy falls still loses the wave.
            new CheckHealthSystem(world),
            new OneHandTaskSystem(world, state),
            new YellowRedTaskSystem(world, state),
            new TowerTaskSystem(world),
            new TakeGoldTaskSystem(world),
            new NoDelaysTaskSystem(world),
            new TakeTrophyTaskSystem(world),
            new DontThrowTaskSystem(world, state),
            new CheckTasksOnVictorySystem(world, tasks),
            new CheckFailedTaskSystem(world, state, tasks),
            new CheckVictorySystem(world, state, config, saveState, reward),
            new CheckDefeatSystem(world, state, player.Lives, reward),
            new DestroyingTowerOnDefeatSystem(world),
            new TowerDamagePutOutFireSystem(world),
        ];
    }
}
