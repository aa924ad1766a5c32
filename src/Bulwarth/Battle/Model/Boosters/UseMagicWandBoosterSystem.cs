/*
 * Acts in the tick in which TakeMagicWandBoosterSystem has given the commandant the wand, and
 * takes the wand away at the end, so that each use works once. Production is only marked as
 * finished or its timer run out; the building rules stand earlier in the running order and hand
 * out the results from the next tick on. Deselecting is left to a delayed step of the world.
 */
namespace Tarrowind.Bulwarth.Battle.Model.Systems.Booster;

/// <summary>
/// Finishes all production, repairs all towers, grants all requests and mans all platforms. The commandant's queue is emptied, as
/// nothing is left to do.
/// </summary>
public sealed class UseMagicWandBoosterSystem(BattleWorld world) : ISystem
{
    private const float DeselectsAfter = 5;

    private readonly Filter commandants = world.Filter<Commandant>().With<MagicWandBooster>();
    private readonly Filter walls = world.Filter<Wall>(), buildings = world.Filter<Building>();
    private readonly Filter firingPlatforms = world.Filter<BattlePlatform>().With<Fire>();
    private readonly Filter destroyingPlatforms = world.Filter<BattlePlatform>().With<Destroying>();
    private readonly Filter emptyPlatforms = world.FreePlatforms();
    private readonly Filter wallUnits = world.Filter<WallUnit>(), queued = world.Filter<Queued>();
    private bool isDeselecting;

    public void Run()
    {
        if (commandants.IsEmpty)
            return;

        world.AddToAll<LaunchMagicWand>(walls);
        foreach (var building in buildings)
            CompleteProduction(building);
        HealTowers();
        GiveRequiredItems();
        PutRandomUnits();
        DeleteQueue();
        // Must come after DeleteQueue: the commandants filter asks for this component, so without
        // it the loop there would find nobody and leave the queue as it was.
        world.DelFromAll<MagicWandBooster>(commandants);
        DeselectLater();
    }

    private void CompleteProduction(Entity building)
    {
        // Work under way keeps its action and only loses its remaining time. An action without a
        // living timer needs nothing.
        if (world.TryGet<PerformsAction>(building, out var action))
        {
            if (action.timerEntity.IsAlive)
                world.Get<Timer>(action.timerEntity).timeLeft = 0;
        }
        else if (world.Has<Barracks>(building))
        {
            // A defender still stands at the spawn point, so no other is trained.
            if (world.Has<SpawnPositionTaken>(building))
                return;
            world.Set(building, new PerformsAction { finished = true });
            world.Add<UnitTraining>(building);
        }
        else if (!world.Has<ProducedItem>(building))
        {
            // The action starts out finished and has no timer. Without WaitsForPerformer the item
            // doesn't need the commandant.
            world.Set(building, new PerformsAction { finished = true });
            world.Add<DontReset>(building);
            world.Add<ItemProduction>(building);
            world.Del<WaitsForPerformer>(building);
        }
    }

    private void HealTowers()
    {
        // A tower that only burns keeps its current health; the loop below refills just the
        // breaking ones.
        world.DelFromAll<Fire>(firingPlatforms);
        foreach (var platform in destroyingPlatforms)
        {
            ref var health = ref world.Get<Health>(platform);
            health.currentAmount = health.startAmount;
            world.EndAction(platform);
            world.Del<PreparesDestroy>(platform);
            world.Del<Heal>(platform);
            world.Del<Destroying>(platform);
        }
    }

    private void GiveRequiredItems()
    {
        foreach (var unit in wallUnits)
            if (world.HasOpenRequest(unit))
                world.EndRequest(unit);
    }

    /// <summary>Puts a defender on each free platform. Call it after the repairs: broken or burning towers aren't free.</summary>
    private void PutRandomUnits()
    {
        foreach (var platform in emptyPlatforms)
            world.SpawnUnitOn(platform);
    }

    private void DeleteQueue()
    {
        foreach (var commandant in commandants)
            foreach (var place in queued)
                world.RemoveFromSequencing(place, ref world.Get<Sequence>(commandant));
    }

    /// <summary>Deselects the defender at the barracks: the wand has manned all platforms, so he has nowhere to go.</summary>
    private void DeselectLater()
    {
        // A second wand doesn't extend the delay: used at 0 and 3 seconds, the wands deselect
        // once, at 5.
        if (isDeselecting)
            return;
        isDeselecting = true;
        world.After(DeselectsAfter, () =>
        {
            isDeselecting = false;
            world.DelFromAll<Selected>(wallUnits);
        });
    }
}
