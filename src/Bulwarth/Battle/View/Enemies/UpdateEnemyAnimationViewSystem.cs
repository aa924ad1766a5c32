namespace Tarrowind.Bulwarth.Battle.View.Enemies;

/// <summary>Moves and animates the enemies as the rules have it.</summary>
public sealed class UpdateEnemyAnimationViewSystem(BattleWorld world, BattleField field, EnemiesData places) : ISystem
{
    /// <summary>Enemies who attack from further away are archers.</summary>
    private const float ArmsLength = 40;

    /// <summary>How much faster than it marches an enemy gets out of a boss's way.</summary>
    private const float FallingBack = 3;

    private readonly Filter enemies = world.Filter<EnemyView>(), defeat = world.Filter<BattleDefeated>();
    private readonly EnemyRanks ranks = new();

    public void Run()
    {
        foreach (var enemy in enemies)
        {
            var view = world.Get<EnemyView>(enemy).controller;
            var health = world.Get<Health>(enemy);
            view.Hp = health.currentAmount / health.startAmount;
            var isStepping = Place(enemy, view);
            ShowDamage(enemy, view);
            if (world.Has<Dead>(enemy))
                continue;
            if (defeat.IsEmpty)
                Move(enemy, view, isStepping);
            else
                view.Gloat();
        }
    }

    /// <returns>Whether it is seen to walk.</returns>
    private bool Place(Entity enemy, EnemyUnitController view)
    {
        var place = world.Get<Position>(enemy).position;
        var goal = new Vector2(places.FrontLine.X - world.Get<AttackRadius>(enemy).distance, place.Y);
        var isOutOfLine = world.Has<Dead>(enemy) || world.Has<LaunchHurricane>(enemy);
        if (isOutOfLine)
            ranks.Release(view);
        else if (world.Has<Boss>(enemy))
            ranks.MakeRoom(view, goal, place.X);

        var limit = isOutOfLine ? view.Advance
            : world.Has<Boss>(enemy) ? place.X
            : places.FrontLine.X - goal.X > ArmsLength ? ranks.LimitOfShooter(goal)
            : ranks.LimitOf(view, goal, place.X);
        // A little faster than the rules, so that an enemy who has waited in a rank catches up.
        var step = world.Get<Movable>(enemy).moveSpeed * world.TimePassed * 1.2f;
        var before = view.Advance;
        view.MoveTo(place with { X = MathF.Min(place.X, Math.Clamp(limit, before - step * FallingBack, before + step)) });
        view.IsInFront = view.Advance >= place.X;
        return view.Advance != before || view.IsInFront && world.Has<MovesToPosition>(enemy);
    }

    private void ShowDamage(Entity enemy, EnemyUnitController view)
    {
        if (world.Has<VoiceDamage>(enemy))
            view.VoiceDamage();
        world.Del<VoiceDamage>(enemy);
        if (world.TryGet<VisualDamage>(enemy, out var damage))
        {
            view.GetHit();
            field.DamageNumbers.Show(view.Position + view.Top, damage.amount, damage.isCritical);
        }

        world.Del<VisualDamage>(enemy);
    }

    private void Move(Entity enemy, EnemyUnitController view, bool isMoving)
    {
        if (world.Has<LaunchHurricane>(enemy))
            view.Whirl(world.TimePassed);
        else
            view.StandUp();

        // A standing boss does not wince.
        if (world.Has<GotDamage>(enemy) && (isMoving || !world.Has<Boss>(enemy)))
        {
            view.SetDamage();
            world.Del<GotDamage>(enemy);
        }
        else if (isMoving)
        {
            view.Walk("run", world.Get<Movable>(enemy).moveSpeed);
        }
        else
        {
            view.SetAttack();
        }
    }
}
