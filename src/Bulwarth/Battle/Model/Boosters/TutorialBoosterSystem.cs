namespace Tarrowind.Bulwarth.Battle.Model.Systems.Booster;

/// <summary>
/// Makes the wave that introduces the hurricane begin with broken towers, enemies close by and a damaged wall, so that both
/// instant boosters are needed. The tutorial then fires them; without the tutorial the wave begins as usual.
/// </summary>
public sealed class TutorialBoosterSystem(
    BattleWorld world, GameConfiguration config, IBattleSaveState saveState, TutorialManager tutorial) : ISystem
{
    private const float EnemiesAreNearerBy = 150, WallIsLeft = 0.7f;

    private readonly Filter platforms = world.Filter<BattlePlatform>().Without<Deferred>();
    private readonly Filter enemies = world.Filter<Enemy>().With<PerformsAction>();
    private readonly Filter walls = world.Filter<Wall>();

    public void Initialize()
    {
        if (saveState.Wave != config.Booster(BoosterType.Hurricane).unlockWave
            || tutorial.CurrentStepInMain() > LessonStep.MagicWand)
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
