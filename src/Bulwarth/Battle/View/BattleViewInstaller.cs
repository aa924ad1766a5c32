using Tarrowind.Bulwarth.Battle.View.Boosters;
using Tarrowind.Bulwarth.Battle.View.Loot;
using Tarrowind.Bulwarth.Battle.View.Towers;

namespace Tarrowind.Bulwarth.Battle.View;

/// <summary>Creates the systems that show a battle.</summary>
public sealed class BattleViewInstaller(
    BattleSession battle, BattleField field, HeadUpDisplay display, BattleScreenSystem screens)
{
    private readonly BattleWorld world = battle.World;

    /// <summary>All view systems, in the order in which they run after each tick of the rules.</summary>
    public IReadOnlyList<ISystem> Create() =>
    [
        // Towers, buildings and effects.
        new CreateTowerViewSystem(world, field),
        new CreateBuildingViewSystem(world, battle.Config, field),
        new UpdateBarrackViewSystem(world),
        new UpdateBuildingViewSystem(world),
        new UpdateObeliskViewSystem(world),
        new UpdateTowerViewSystem(world),
        new ClickJumpAnimationViewSystem(world),
        new HintAnimationViewSystem(world),
        new SequenceIndicationViewSystem(world),
        new ActionProgressViewSystem(world),
        new CreateVictoryViewSystem(world, field),
        new LaunchHurricaneViewSystem(world, field),
        new LaunchMagicWandViewSystem(world, field),

        // The head-up display.
        new UpdateInventoryViewSystem(world, display.Hands),
        new BoosterViewSystem(world, display.Boosters, screens),
        new StoreAlertViewSystem(world, screens),
        new UpdateTasksViewSystem(world, display.Tasks, screens),
        new ArmyHealthViewSystem(world, display),
        new BattleLevelViewSystem(world, display),
        new BattleCurrencyViewSystem(battle.Shopping.State, battle.State, display.Gold),

        // Figures, loot and shots. Shots come before the enemies' animations, which react to hits.
        new CreateUnitViewSystem(world, field),
        new CreateEnemyViewSystem(world, field, battle.Layout.Enemies),
        new LootViewSystem(world, field),
        new UpdateUnitViewSystem(world),
        new ShotViewSystem(world, field),
        new UpdateEnemyAnimationViewSystem(world),
        new UpdateCommandantViewSystem(world, field),
        new UpdateCommandantIndicationViewSystem(world),

        // Animation speeds, after the clips are chosen.
        new WallUnitAnimationTimingViewSystem(world),
        new UnitUnsynchronizeAttackAnimationViewSystem(world),
        new StopAllAnimationSystem(battle.State, field),
    ];
}
