namespace Tarrowind.Bulwarth.Battle.Model.Systems.Buildings;

/// <summary>
/// Opens the hospital, which makes first aid when tapped. In the wave that introduces it, it starts by itself once.
/// </summary>
public sealed class HospitalSystem(BattleWorld world, Yard yard, GameConfiguration config) : ISystem
{
    private readonly Filter hospitals = world.Filter<Hospital>();
    private readonly int unlockWave = config.data.healUnlockLevel;

    public void Initialize()
    {
        var hospital = yard.Build<Hospital>(BuildingType.Hospital);
        if (yard.TryOpen(hospital, InventoryItemType.FirstAid, unlockWave) && yard.Wave == unlockWave)
            world.Add<WaitsForPerformer>(hospital);
    }

    public void Run() => yard.WaitForLesson(hospitals, unlockWave, LessonStep.Hospital);
}
