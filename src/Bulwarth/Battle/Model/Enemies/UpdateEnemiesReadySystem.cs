/*
 * Marks a waiting enemy Ready in the run that finds its action finished, which takes it out of the
 * filter for later runs.
 */
namespace Tarrowind.Bulwarth.Battle.Model.Systems.Enemies;

/// <summary>Lets enemies appear when their time has come.</summary>
public sealed class UpdateEnemiesReadySystem(BattleWorld world) : ISystem
{
    private readonly Filter waiting = world.Filter<Enemy>().With<PerformsAction>().Without<Ready>();

    public void Run()
    {
        foreach (var enemy in waiting)
            if (world.HasFinishedAction(enemy))
                world.Add<Ready>(enemy);
    }
}
