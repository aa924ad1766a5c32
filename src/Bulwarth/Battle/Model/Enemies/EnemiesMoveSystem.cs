/*
 * Gives each ready enemy that has neither a path nor OnPosition a straight way to its stopping
 * point. The new MovesToPosition takes it out of the filter, so later runs leave it alone while it
 * walks.
 */
namespace Tarrowind.Bulwarth.Battle.Model.Systems.Enemies;

/// <summary>Sends enemies towards the wall, each in its own row and up to its own distance.</summary>
public sealed class EnemiesMoveSystem(BattleWorld world, GameConfiguration config, EnemiesData enemiesData) : ISystem
{
    private readonly Filter standing = world.Filter<Enemy>().With<Ready>().Without<MovesToPosition>().Without<OnPosition>();

    public void Run()
    {
        foreach (var enemy in standing)
        {
            if (world.Has<LaunchHurricane>(enemy))
            {
                world.Get<Movable>(enemy).moveSpeed = config.collections.enemies[world.Get<Enemy>(enemy).id].moveSpeed;
                world.Del<LaunchHurricane>(enemy);
            }

            // Only X changes: with the front line at 10 and a radius of 3, the enemy stops at 7.
            var end = world.Get<Position>(enemy).position with
            {
                X = enemiesData.FrontLine.X - world.Get<AttackRadius>(enemy).distance,
            };
            world.Set(enemy, new MovesToPosition { points = world.StraightWay(end) });
        }
    }
}
