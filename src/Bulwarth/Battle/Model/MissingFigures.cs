/*
 * Each tick hands out CreateShot first, then clears the drop marks, and only then destroys
 * entities. Defenders, enemies and shots go as soon as they are dead, strikes without being dead
 * at all, and loot once its action has finished.
 */
namespace Tarrowind.Bulwarth.Battle.Model;

/// <summary>
/// Does the views' work in a battle without views: releases shots and destroys dead entities after every tick.
/// </summary>
public sealed class MissingFigures(BattleWorld world) : ISystem
{
    private readonly Filter deadDefenders = world.Filter<WallUnit>().With<Dead>();
    private readonly Filter deadEnemies = world.Filter<Enemy>().With<Dead>(), landedShots = world.Filter<Shot>().With<Dead>();
    private readonly Filter strikes = world.Filter<TowerShotDamage>();
    private readonly Filter gold = world.Filter<Gold>().With<Dead>(), trophies = world.Filter<Trophy>().With<Dead>();
    /// <summary>
    /// A defender who already has a shot or an order for one is left out, so he gets no second
    /// order.
    /// </summary>
    private readonly Filter shooters = world.Filter<WallUnit>().With<Target>().Without<HasShot>().Without<CreateShot>();
    private readonly Filter droppedItems = world.Filter<Dropped>(), thrownItems = world.Filter<ForceDropped>();

    public void Run()
    {
        world.AddToAll<CreateShot>(shooters);
        world.DelFromAll<Dropped>(droppedItems);
        world.DelFromAll<ForceDropped>(thrownItems);
        Remove(deadDefenders);
        Remove(deadEnemies);
        Remove(landedShots);
        Remove(strikes);
        RemoveTaken(gold);
        RemoveTaken(trophies);
    }

    private void Remove(Filter entities)
    {
        foreach (var entity in entities)
            world.Destroy(entity);
    }

    /// <summary>
    /// Tapped loot is dead at once, but its tap has started a new action of one second. Waiting for
    /// that action keeps it visible meanwhile.
    /// </summary>
    private void RemoveTaken(Filter loot)
    {
        foreach (var entity in loot)
            if (world.HasFinishedAction(entity))
                world.Destroy(entity);
    }
}
