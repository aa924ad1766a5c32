/*
 * Checks where enemies stop and hurt the wall, what they leave behind and how many shots they keep
 * in the air. The tests set components such as OnPosition, CanAttack or Dead by hand to skip the
 * march or the fight, then run the battle and compare health, positions or filter counts.
 */
namespace Tarrowind.Bulwarth.Tests.Battle;

public sealed class EnemyTests
{
    [Fact]
    public void Marches_to_its_distance_before_the_wall_and_hurts_it_from_there()
    {
        var battle = new TestBattle();
        var enemy = battle.AddEnemy(x: 150, dps: 5);
        battle.World.Set(enemy, new AttackRadius { distance = 40 });
        // At 66 a second, the enemy is still marching after 0.9 seconds, so the wall is unhurt.
        // After 3 seconds, the wall has lost 10 health, which is 2 seconds at 5 damage: he arrived
        // after about one second.
        battle.World.Set(enemy, new Movable { moveSpeed = 66 });
        var before = battle.World.Get<Health>(battle.Wall).currentAmount;

        battle.Run(0.9f);
        Assert.Equal(before, battle.World.Get<Health>(battle.Wall).currentAmount);
        battle.Run(2.1f);

        Assert.Equal(battle.Layout.Enemies.FrontLine.X - 40, battle.World.Get<Position>(enemy).position.X, 3f);
        Assert.Equal(before - 10, battle.World.Get<Health>(battle.Wall).currentAmount, 0.5f);
    }

    [Fact]
    public void A_fallen_enemy_does_no_more_damage_and_leaves_at_most_one_thing_behind()
    {
        var battle = new TestBattle(castle: 2, change: (main, _) =>
        {
            // Both chances are set to certain, so the outcome shows which drop takes precedence,
            // not luck: gold comes and the trophy does not.
            main["data"]["gold_for_kill"]["probability"] = 1;
            main["data"]["trophy_for_kill"]["probability"] = 1;
        });
        var enemy = battle.AddEnemy(dps: 100);
        battle.World.Add<OnPosition>(enemy);
        battle.World.Add<CanAttack>(enemy);
        battle.World.Get<Health>(enemy).currentAmount = 0;
        battle.World.Add<Dead>(enemy);
        var before = battle.World.Get<Health>(battle.Wall).currentAmount;
        battle.Run();
        Assert.Equal(before, battle.World.Get<Health>(battle.Wall).currentAmount);

        // Here only the health is set, and the battle itself has to notice the death. One heap of
        // gold is the total after both fallen enemies.
        battle.World.Get<Health>(battle.AddEnemy()).currentAmount = 0;
        battle.Run();
        Filter gold = battle.World.Filter<Gold>(), trophies = battle.World.Filter<Trophy>();
        Assert.Equal((1, 0), (gold.Count, trophies.Count));

        // An enemy who owes a trophy for a task drops that instead of gold, even though gold always drops here.
        var chosen = battle.AddEnemy();
        battle.World.Add<TrophyGuarantee>(chosen);
        battle.World.Get<Health>(chosen).currentAmount = 0;
        battle.Run();
        Assert.Equal((1, 1), (gold.Count, trophies.Count));
    }

    [Fact]
    public void An_enemy_who_keeps_shooting_never_has_more_than_three_shots_in_the_air()
    {
        var battle = new TestBattle();
        var enemy = battle.AddEnemy(x: 100);
        battle.World.Add<OnPosition>(enemy);
        Filter flying = battle.World.Filter<Shot>().Without<Dead>();
        for (var i = 0; i < 20; i++)
        {
            // Removing HasShot lets him shoot again every 0.2 seconds. Over 20 rounds, shots would
            // pile up if nothing limited them.
            battle.World.Del<HasShot>(enemy);
            battle.Run(0.2f);
        }

        Assert.InRange(flying.Count, 1, 3);
    }
}
