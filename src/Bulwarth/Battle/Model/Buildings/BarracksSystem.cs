namespace Tarrowind.Bulwarth.Battle.Model.Systems.Buildings;

/// <summary>Trains a defender when the player taps the barracks. He stands in the door until he is sent to a platform.</summary>
public sealed class BarracksSystem(BattleWorld world, Yard yard, TutorialManager tutorial) : ISystem
{
    private readonly Filter barracks = world.Filter<Barracks>(), defenders = world.Filter<WallUnit>();

    public void Initialize() => world.Add<Building>(yard.Build<Barracks>(BuildingType.Barracks));

    public void Run()
    {
        foreach (var building in barracks)
        {
            CheckUnitsPosition(building);
            CheckActivation(building);
            CheckUnitTraining(building);
            CheckTutorialAvailability(building);
        }
    }

    private void CheckUnitsPosition(Entity building)
    {
        if (IsDoorTaken(building))
            world.Add<SpawnPositionTaken>(building);
        else
            world.Del<SpawnPositionTaken>(building);
    }

    /// <summary>Whether a new defender needs the door, or it's kept free for a defender who is walking home.</summary>
    private bool IsDoorTaken(Entity building)
    {
        if (world.Has<SpawnWallUnit>(building))
            return true;
        var door = world.Get<EntrancePosition>(building).position;
        foreach (var defender in defenders)
            if (world.Has<ComingBack>(defender) || world.Get<Position>(defender).position == door)
                return true;
        return false;
    }

    private void CheckActivation(Entity building)
    {
        if (!world.Has<Clicked>(building))
            return;
        world.Del<Clicked>(building);
        if (world.Has<Blocked>(building) || world.Has<SpawnPositionTaken>(building) || world.Has<PerformsAction>(building))
            return;
        world.StartAction(building, yard.TrainingTime);
        world.Add<UnitTraining>(building);
        world.Add<JumpAnim>(building);
    }

    private void CheckUnitTraining(Entity building)
    {
        if (!world.HasFinishedAction(building))
            return;
        world.EndAction(building);
        world.Del<UnitTraining>(building);
        world.Add<SpawnPositionTaken>(building);
        world.Set(building, new SpawnWallUnit { spawnPosition = world.Get<EntrancePosition>(building).position });
    }

    /// <summary>In the first wave, keeps the player from training more defenders than the tutorial needs.</summary>
    private void CheckTutorialAvailability(Entity building)
    {
        if (yard.Wave > 1)
            return;
        var isOneEnough = tutorial.CurrentStepInMain()
            is <= LessonStep.TapFirstArcher or >= LessonStep.PlaceSecondArcher and <= LessonStep.PraiseForSupplies;
        if (isOneEnough && !defenders.IsEmpty)
            world.Add<Blocked>(building);
        else
            world.Del<Blocked>(building);
    }
}
