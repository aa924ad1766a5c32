/*
 * Works out afresh on each run whether the barracks take taps, sparkle and show the plus. It keeps
 * no state between runs and only reads the rules' components.
 */
namespace Tarrowind.Bulwarth.Battle.View.Buildings;

/// <summary>Offers to train another defender, unless one is still waiting for a platform.</summary>
public sealed class UpdateBarrackViewSystem(BattleWorld world) : ISystem
{
    private readonly Filter barracks = world.Filter<BuildingView>().With<Barracks>();
    private readonly Filter defenders = world.Filter<WallUnit>(), platforms = world.Filter<BattlePlatform>();
    /// <summary>
    /// Defenders who neither have a platform nor are on their way to a position.
    /// </summary>
    private readonly Filter waiting = world.Filter<WallUnit>().Without<AssignedToPlatform>().Without<MovesToPosition>();
    private readonly Filter decided = world.Filter<BattleFinish>();
    private readonly Filter superProduction = world.Filter<SuperProductionBooster>();

    public void Run()
    {
        foreach (var building in barracks)
        {
            var view = world.Get<BuildingView>(building);
            // As many defenders as platforms still pass: with 4 platforms, 4 defenders allow
            // training and 5 don't. A finished battle ends it.
            var canTrain = decided.IsEmpty && defenders.Count <= platforms.Count && !world.Has<Blocked>(building);
            view.controller.TakesTaps = canTrain;
            view.controller.ActiveBooster = !superProduction.IsEmpty && world.Has<UnitTraining>(building);
            // Stricter than the taps, which stay on while a defender waits or the barracks are
            // busy.
            view.signs.Plus = canTrain && waiting.IsEmpty && !world.Has<PerformsAction>(building);
        }
    }
}
