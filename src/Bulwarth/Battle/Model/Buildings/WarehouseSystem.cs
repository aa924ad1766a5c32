/*
 * Builds the warehouse open or locked, then in its unlock wave keeps it blocked until the
 * throwers' lesson has passed.
 */
namespace Tarrowind.Bulwarth.Battle.Model.Systems.Buildings;

/// <summary>Opens the warehouse, which makes the throwers' ammunition.</summary>
public sealed class WarehouseSystem(BattleWorld world, Yard yard) : ISystem
{
    private readonly Filter warehouses = world.Filter<Warehouse>();
    private readonly int unlockWave = yard.UnlockWave(WallUnitType.Thrower);

    public void Initialize()
    {
        var warehouse = yard.Build<Warehouse>(BuildingType.Warehouse);
        // Once open, it starts on its first projectile without a tap.
        if (yard.TryOpen(warehouse, InventoryItemType.Projectile, unlockWave))
            world.Add<WaitsForPerformer>(warehouse);
    }

    public void Run() => yard.WaitForLesson(warehouses, unlockWave, LessonStep.Thrower);
}
