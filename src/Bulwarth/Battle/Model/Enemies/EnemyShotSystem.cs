using Tarrowind.Bulwarth.Battle.Model.Systems.Units;

namespace Tarrowind.Bulwarth.Battle.Model.Systems.Enemies;

/// <summary>
/// Keeps one shot in the air for each attacking enemy. It's only for show: <see cref="EnemiesAttackSystem"/> deals the damage.
/// </summary>
public sealed class EnemyShotSystem(BattleWorld world, EnemiesData enemiesData) : ISystem
{
    private readonly Filter attackers = world.Filter<Enemy>().With<CanAttack>().Without<Dead>().Without<HasShot>();

    public void Run()
    {
        foreach (var enemy in attackers)
        {
            var position = world.Get<Position>(enemy).position;
            var shot = world.NewEntityWithId();
            world.Set(shot, new Movable { moveSpeed = UnitShotSystem.ShotSpeed });
            world.Set(shot, new Shot { owner = enemy });
            world.Set(shot, new Position { position = position });
            world.Set(shot, new MovesToPosition { points = world.StraightWay(new(enemiesData.FrontLine.X, position.Y, 0)) });
            world.Set(enemy, new HasShot { shot = shot });
        }
    }
}
