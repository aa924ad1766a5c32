/*
 * Answers the view's CreateShot with a shot entity that flies to the target and carries the number
 * to show. HasShot links the defender to his shot and keeps him out of the filter, so he has one
 * shot in the air at most.
 */
namespace Tarrowind.Bulwarth.Battle.Model.Systems.Units;

/// <summary>
/// Creates a defender's visible shot when the animation releases it. <see cref="WallUnitAttackSystem"/> deals the damage, without
/// waiting for the shot.
/// </summary>
public sealed class UnitShotSystem(BattleWorld world) : ISystem
{
    public const float ShotSpeed = 400;

    /// <summary>From a defender's feet to his hands.</summary>
    private readonly Vector3 offset = new(0, 18, 0);

    private readonly Filter units = world.Filter<WallUnit>().With<Target>().With<AssignedToPlatform>().With<CreateShot>()
        .Without<Dead>().Without<HasShot>().Without<MovesToPosition>();

    public void Run()
    {
        foreach (var unit in units)
        {
            var target = world.Get<Target>(unit).targetEntity;
            // CreateShot and any pending critical damage stay on him, so he can still shoot in a
            // later run.
            if (!target.IsAlive || world.Get<UnitEndItemAttackMultiplier>(unit).multValue <= 0)
                continue;

            // WallUnitAttackSystem has collected this since the last shot. With 20 pending and 10
            // damage per second, the shot shows 30 as critical.
            var critical = world.TryGet<VisualCriticalHit>(unit, out var pending) ? pending.amount : 0;
            world.Del<VisualCriticalHit>(unit);
            world.Del<CreateShot>(unit);
            var shot = CreateShot(unit, target);
            world.Set(shot, new VisualDamage { amount = critical + world.DamagePerSecond(unit), isCritical = critical > 0 });
            world.Set(unit, new HasShot { shot = shot });
        }
    }

    private Entity CreateShot(Entity unit, Entity target)
    {
        var from = world.Get<Position>(unit).position;
        // Where the target is at this moment. The way isn't adjusted here if the enemy walks on.
        var to = world.Get<Position>(target).position;
        var shot = world.NewEntityWithId();
        world.Set(shot, new Movable { moveSpeed = ShotSpeed });
        world.Set(shot, new Shot { owner = unit, target = target });
        world.Set(shot, new Position { position = from + offset });
        world.Set(shot, new MovesToPosition { points = world.StraightWay(to) });
        return shot;
    }
}
