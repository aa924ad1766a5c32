/*
 * Compares whole battles with each other instead of with fixed numbers. Manned builds each battle
 * from a seed and fills its platforms, and the tests then advance it second by second, so that two
 * battles differ only in their seed or their frame rate. Share turns health into a fraction of the
 * starting amount, which puts wall and army on one scale.
 */
namespace Tarrowind.Bulwarth.Tests.Battle;

/// <summary>The start of wave 12 as shipped, with a defender on every platform and nobody bringing them supplies.</summary>
public sealed class BattleCourseTests
{
    [Fact]
    public void The_same_seed_gives_the_same_battle()
    {
        Assert.Equal(Course(seed: 7), Course(seed: 7));
        Assert.NotEqual(Course(seed: 7), Course(seed: 8));

        // Samples the wall's health and each enemy's X and health after every second. The lists
        // are compared number by number, so a single differing float or one enemy more or less
        // breaks the equality.
        static List<float> Course(int seed)
        {
            var battle = Manned(seed);
            Filter enemies = battle.World.Filter<Enemy>();
            List<float> course = [];
            for (var second = 0; second < 40; second++)
            {
                battle.Run(1);
                course.Add(battle.World.Get<Health>(battle.Wall).currentAmount);
                foreach (var enemy in enemies)
                    course.AddRange(battle.World.Get<Position>(enemy).position.X, battle.World.Get<Health>(enemy).currentAmount);
            }

            return course;
        }
    }

    [Theory]
    [InlineData(30)]
    [InlineData(144)]
    public void A_slow_and_a_fast_machine_play_alike(int framesPerSecond)
    {
        var expected = Manned(seed: 3);
        var battle = Manned(seed: 3);
        for (var second = 0; second < 30; second++)
        {
            expected.Run(1);
            battle.Run(1, framesPerSecond);
        }

        // The tolerance is a share of the starting health: 0.60 against 0.64 passes, 0.60 against
        // 0.66 fails.
        Assert.InRange(WallLeft(battle) - WallLeft(expected), -0.05f, 0.05f);
        Assert.InRange(EnemiesLeft(battle) - EnemiesLeft(expected), -0.05f, 0.05f);
    }

    private static TestBattle Manned(int seed)
    {
        var battle = TestBattle.Shipped(wave: 12, seed: seed);
        var world = battle.World;
        // Platforms that are still deferred at this wave get no defender.
        Filter platforms = world.Filter<BattlePlatform>().Without<Deferred>();
        foreach (var platform in platforms)
            world.SpawnUnitOn(platform);
        return battle;
    }

    private static float WallLeft(TestBattle battle) => Share(battle, battle.Wall);

    private static float EnemiesLeft(TestBattle battle) => Share(battle, battle.Only<Enemies>());

    private static float Share(TestBattle battle, Entity entity)
    {
        var health = battle.World.Get<Health>(entity);
        return health.currentAmount / health.startAmount;
    }
}
