namespace Tarrowind.Bulwarth.Battle.View.Enemies;

/// <summary>Lets enemies march, strike and wince as the rules have it.</summary>
public sealed class UpdateEnemyAnimationViewSystem(BattleWorld world, BattleField field) : ISystem
{
    private readonly Filter enemies = world.Filter<EnemyView>(), defeat = world.Filter<BattleDefeated>();

    public void Run()
    {
        foreach (var enemy in enemies)
        {
            var view = world.Get<EnemyView>(enemy).controller;
            var health = world.Get<Health>(enemy);
            view.Hp = health.currentAmount / health.startAmount;
            view.MoveTo(world.Get<Position>(enemy).position);
            ShowDamage(enemy, view);
            if (world.Has<Dead>(enemy))
                continue;
            if (defeat.IsEmpty)
                Move(enemy, view);
            else
                view.Gloat();
        }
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

    private void Move(Entity enemy, EnemyUnitController view)
    {
        var isMoving = world.Has<MovesToPosition>(enemy);
        if (world.Has<LaunchHurricane>(enemy))
            view.Whirl(world.TimePassed);
        else
            view.StandUp();

        // A boss stands like a rock.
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
