/*
 * Builds the armory once, in Initialize, and from then on lets the yard check each tick whether it
 * must wait for the arrows lesson.
 */
namespace Tarrowind.Bulwarth.Battle.Model.Systems.Buildings;

/// <summary>Opens the armory, which makes arrows.</summary>
public sealed class ArmorySystem(BattleWorld world, Yard yard) : ISystem
{
    private readonly Filter armories = world.Filter<Armory>();
    private readonly int unlockWave = yard.UnlockWave(WallUnitType.Archer);

    public void Initialize()
    {
        // The unlock wave itself already has an armory.
        if (yard.Wave < unlockWave)
            return;
        var armory = yard.Build<Armory>(BuildingType.Armory);
        yard.Open(armory, InventoryItemType.Arrows);
        world.Add<WaitsForPerformer>(armory);
    }

    public void Run() => yard.WaitForLesson(armories, unlockWave, LessonStep.Arrows);
}
