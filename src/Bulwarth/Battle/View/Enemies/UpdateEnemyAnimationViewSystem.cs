/*
 * Copies each enemy's state from the world to its controller on every Run. Health and voice come
 * first, for the dead too; only the living are then placed and animated, by Move or, once the
 * battle is lost, by Gloat. The VoiceDamage and GotDamage marks are deleted as they are consumed,
 * so that one mark is not played twice.
 */
namespace Tarrowind.Bulwarth.Battle.View.Enemies;

/// <summary>Shows how the enemies move, attack and get hurt.</summary>
public sealed class UpdateEnemyAnimationViewSystem(BattleWorld world) : ISystem
{
    private readonly Filter enemies = world.Filter<EnemyView>(), defeat = world.Filter<BattleDefeated>();

    public void Run()
    {
        foreach (var enemy in enemies)
        {
            var view = world.Get<EnemyView>(enemy).controller;
            var health = world.Get<Health>(enemy);
            view.Hp = health.currentAmount / health.startAmount;
            if (world.Has<VoiceDamage>(enemy))
                view.VoiceDamage();
            world.Del<VoiceDamage>(enemy);
            // In the rules, dead enemies walk on.
            if (world.Has<Dead>(enemy))
                continue;
            view.MoveTo(world.Get<Position>(enemy).position);
            if (defeat.IsEmpty)
                Move(enemy, view);
            else
                view.Gloat();
        }
    }

    private void Move(Entity enemy, EnemyUnitController view)
    {
        var isMoving = world.Has<MovesToPosition>(enemy);
        if (world.Has<LaunchHurricane>(enemy))
            view.Whirl(world.TimePassed);
        else
            view.StandUp();

        // A standing boss does not wince.
        if (world.Has<GotDamage>(enemy) && (isMoving || !world.Has<Boss>(enemy)))
        {
            // SetDamage ignores hits within 1.2 seconds of the last wince. The mark goes anyway,
            // so such a hit is dropped, not played late.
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
