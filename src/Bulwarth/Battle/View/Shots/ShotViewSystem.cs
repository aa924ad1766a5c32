/*
 * Gives the shots of the rules a pooled picture, moves it along, and turns their end into flashes,
 * sounds and damage numbers. Run first equips new shots with a ShotView, then shows hits on the
 * wall, then flies the shots and lands those marked Dead. Landing gives the picture back and
 * destroys the shot entity, so it has to be the last use of both.
 */
namespace Tarrowind.Bulwarth.Battle.View.Shots;

/// <summary>Shows shots, and their effect on the enemy that they hit.</summary>
public sealed class ShotViewSystem(BattleWorld world, BattleField field) : ISystem
{
    private readonly Filter newShots = world.Filter<Shot>().Without<ShotView>(), shots = world.Filter<Shot>().With<ShotView>();
    private readonly Filter strikes = world.Filter<TowerShotDamage>();
    private readonly Pool<ShotController> pool = new(_ => field.Shots.Add(new ShotController(field.Look)));

    public void Run()
    {
        foreach (var shot in newShots)
            Show(shot);
        // Before the landing below, since Strike reads the shot's ShotView, which is gone once the
        // shot is destroyed.
        foreach (var strike in strikes)
            Strike(strike);
        foreach (var shot in shots)
        {
            var view = world.Get<ShotView>(shot).controller;
            // Without an EnemyView on the target, the shot heads for the end it was given at the
            // start.
            var isAimed = world.TryGet<EnemyView>(world.Get<Shot>(shot).target, out var target);
            view.Fly(PlaceOf(shot), isAimed ? target.controller.Position + target.controller.Middle : null);
            // After Fly, so that the impact appears at the shot's last position.
            if (world.Has<Dead>(shot))
                Land(shot, view);
        }
    }

    private void Show(Entity shot)
    {
        var owner = world.Get<Shot>(shot).owner;
        var view = pool.Take();
        world.Set(shot, new ShotView { controller = view });
        // Owners with a UnitType are defenders; others are treated as enemies, and one without an
        // EnemyView gets an invisible shot.
        if (world.TryGet<UnitType>(owner, out var type))
            view.PrepareState(type.type);
        else
            view.PrepareStateForEnemy(world.TryGet<EnemyView>(owner, out var shooter) && shooter.controller.TakeArrow());
        // Last, because it adds the offset that the preparation has chosen.
        view.Begin(PlaceOf(shot), EndOf(shot));
    }

    /// <summary>Shows a hit on the wall, unless the shot itself was invisible.</summary>
    private void Strike(Entity strike)
    {
        if (world.TryGet<ShotView>(world.Get<TowerShotDamage>(strike).shot, out var shot) && shot.controller.IsSeen)
            field.Impacts.Show(PlaceOf(strike) + new Vector2(0, ShotController.ChestHeight), Sounds.WallHit, 0.6f);
        // Also when nothing was shown, so that a strike is handled just once.
        world.Destroy(strike);
    }

    private void Land(Entity shot, ShotController view)
    {
        var owner = world.Get<Shot>(shot).owner;
        var target = world.Get<Shot>(shot).target;
        // For other targets the shot just disappears here; hits on the wall are shown by Strike.
        if (world.Has<Enemy>(target))
        {
            var isKnife = world.TryGet<UnitType>(owner, out var type) && type.type == WallUnitType.Thrower;
            var damage = world.Get<VisualDamage>(shot);
            // An enemy who is already falling feels nothing.
            if (!world.Has<Dead>(target))
                Hurt(target, isKnife, damage);
            // Critical comes first: a critical knife hit plays CriticalHit, not Knife.
            field.Impacts.Show(view.Position, damage.isCritical ? Sounds.CriticalHit : isKnife ? Sounds.Knife : Sounds.Hit,
                damage.isCritical ? 1.2f : 0.75f);
            if (damage.isCritical)
                field.Camera.Shake(2, 0.2f);
        }

        pool.Return(view);
        world.Destroy(shot);
    }

    private void Hurt(Entity enemy, bool isKnife, VisualDamage damage)
    {
        // A knife adds VoiceDamage on top of GotDamage, not instead of it.
        if (isKnife)
            world.Add<VoiceDamage>(enemy);
        world.Add<GotDamage>(enemy);
        var view = world.Get<EnemyView>(enemy).controller;
        view.GetHit();
        field.DamageNumbers.Show(view.Position + view.Top, damage.amount, damage.isCritical);
    }

    private Vector2 PlaceOf(Entity entity)
    {
        var place = world.Get<Position>(entity).position;
        return new Vector2(place.X, place.Y);
    }

    /// <summary>The end of the shot's path, or its position if a short flight is already over.</summary>
    private Vector2 EndOf(Entity shot) => world.TryGet<MovesToPosition>(shot, out var way) && way.points.Count > 0
        ? new Vector2(way.points[^1].X, way.points[^1].Y)
        : PlaceOf(shot);
}
