namespace Tarrowind.Bulwarth.Battle.Model.Systems.Booster;

/// <summary>
/// The wave that brings the hurricane begins so badly that the player is glad of it, and of the wand that came before. The
/// tutorial fires both, so a player whom it does not lead is spared the ambush.
/// </summary>
public sealed class TutorialBoosterSystem(
    BattleWorld world, GameConfiguration config, IBattleSaveState saveState, TutorialManager tutorial) : ISystem
{
    private const int LessonStep = 43;
    private const float EnemiesAreNearerBy = 150, WallIsLeft = 0.7f;

    private readonly Filter platforms = world.Filter<BattlePlatform>().Without<Deferred>();
    private readonly Filter enemies = world.Filter<Enemy>().With<PerformsAction>();
    private readonly Filter walls = world.Filter<Wall>();

    public void Initialize()
    {
        if (saveState.Wave != config.collections.boosters.GetById((int)BoosterType.Hurricane)!.unlockWave
            || tutorial.CurrentStepInMain() > LessonStep)
            return;

        world.AddToAll<Destroying>(platforms);
        foreach (var enemy in enemies)
            if (world.HasFinishedAction(enemy))
                world.Get<Position>(enemy).position += new Vector3(EnemiesAreNearerBy, 0, 0);
        foreach (var wall in walls)
            world.Get<Health>(wall).currentAmount *= WallIsLeft;

        var lesson = world.NewEntityWithId();
        world.Add<TutorialBooster>(lesson);
        world.StartAction(lesson, 1);
    }
}
