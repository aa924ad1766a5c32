/*
 * Takes each mover one step per tick towards the first of its remaining points, and drops points
 * as they are reached. When none is left, Arrive turns the walk into its result: a placement, an
 * enemy in position, a defender's death or a landed shot. The systems that plan walks supply
 * MovesToPosition, and arrival removes it, which makes the mover eligible for a new route.
 */
namespace Tarrowind.Bulwarth.Battle.Model.Systems.Units;

/// <summary>Moves everything that walks or flies along its points, and handles its arrival.</summary>
public sealed class UnitMoveSystem(BattleWorld world) : ISystem
{
    private readonly Filter movers = world.Filter<Movable>().With<MovesToPosition>().With<Position>();

    public void Run()
    {
        foreach (var mover in movers)
        {
            ref var way = ref world.Get<MovesToPosition>(mover);
            if (way.points is not { Count: > 0 })
                continue;

            ref var position = ref world.Get<Position>(mover).position;
            // The squared distance is compared with a tenth of the speed. At speed 90 the limit is
            // 9, so a point less than 3 away counts as reached.
            var speed = world.Get<Movable>(mover).moveSpeed;
            var target = way.points[0];
            // Near enough counts as reached. The tolerance grows with the speed.
            if (DistanceSquared(position, target) < 0.1f * speed)
            {
                // Points reached are kept in walking order, so that WallUnitInterruptMoveSystem
                // can lead a defender back over them.
                way.history?.Add(target);
                way.points.RemoveAt(0);
                if (way.points.Count == 0)
                {
                    // A way without history hands its emptied list back to the world for reuse.
                    if (way.history == null)
                        world.RecycleWay(way.points);
                    Arrive(mover, way.destinationId);
                    // No step may follow, since the list of points is empty and Arrive has removed
                    // the component.
                    continue;
                }
            }

            // After a reached point, the mover heads for the next one in the same tick and loses
            // no time at corners.
            Step(mover, ref position, way.points[0], speed * world.TimePassed);
        }
    }

    private void Step(Entity mover, ref Vector3 position, Vector3 target, float length)
    {
        var way = new Vector2(target.X - position.X, target.Y - position.Y);
        var distance = way.Length();
        // Guards the division below when the mover is exactly on the target.
        if (distance > 0)
        {
            var direction = way / distance;
            // Limiting the step to the distance keeps a long tick from overshooting the target.
            // Height stays as it is.
            position += new Vector3(direction * MathF.Min(length, distance), 0);
            world.Set(mover, new MovingDirection { Angle = Heading(direction) });
        }

        // Whoever walks no longer stands anywhere; BattlePlatformClickSystem relies on this to
        // tell whether the commandant is at a platform.
        world.Del<StandOnPlatform>(mover);
        world.Del<TakePlace>(mover);
    }

    /// <summary>Degrees, rounded to one of eight directions.</summary>
    private static float Heading(Vector2 direction) =>
        (180 + MathF.Round(float.RadiansToDegrees(MathF.Atan2(direction.Y, direction.X)) / 45) * 45) % 360;

    /// <summary>
    /// The mover keeps its position, which can be slightly off the last point.
    /// </summary>
    private void Arrive(Entity mover, long destinationId)
    {
        if (!world.Has<Enemy>(mover))
        {
            world.Set(mover, new Placement { placeId = destinationId });
            world.Set(mover, new TakePlace { placeId = destinationId });
        }
        else if (!world.Has<LaunchHurricane>(mover))
        {
            world.Add<OnPosition>(mover);
        }

        if (world.TryGet<SuppliesItem>(mover, out var supplies))
            world.Set(mover, new StandOnPlatform { platformId = supplies.platformId });
        if (world.Has<WallUnit>(mover))
        {
            // This ends the walk home of a defender without ammunition, whom
            // WallUnitComebackSystem has sent off.
            if (world.Has<AmmoEnded>(mover))
                world.Add<Dead>(mover);
            world.Del<ComingBack>(mover);
        }

        if (world.Has<Shot>(mover))
            StopShot(mover);
        world.Del<MovesToPosition>(mover);
        world.Del<MovingDirection>(mover);
    }

    /// <summary>Ends the shot; its owner may shoot again.</summary>
    private void StopShot(Entity shot)
    {
        var owner = world.Get<Shot>(shot).owner;
        // The owner may have fallen, or shot again before this shot arrived.
        if (world.TryGet<HasShot>(owner, out var latest) && latest.shot == shot)
            world.Del<HasShot>(owner);
        // An enemy's shot leaves a strike at the place where it landed, as an entity of its own
        // that refers to the shot.
        if (world.Has<Enemy>(owner))
        {
            var strike = world.NewEntityWithId();
            world.Set(strike, new TowerShotDamage { shot = shot });
            world.Set(strike, world.Get<Position>(shot));
        }

        world.Add<Dead>(shot);
    }

    private static float DistanceSquared(Vector3 from, Vector3 to) =>
        Vector2.DistanceSquared(new Vector2(from.X, from.Y), new Vector2(to.X, to.Y));
}
