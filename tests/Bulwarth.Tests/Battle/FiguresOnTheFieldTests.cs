/*
 * Plays a battle together with its scene on a headless host, and checks what the player sees,
 * hears and can tap. The constructor starts the battle, fills the platforms and lets a second
 * pass, so each test begins with defenders on the wall. Tests then change components in the
 * battle's world, advance the host so that rules and views both react, and look at the scene, the
 * speaker or the world.
 */
using Tarrowind.Bulwarth.Battle.View.Enemies;
using Tarrowind.Bulwarth.World.Randomizers;

namespace Tarrowind.Bulwarth.Tests.Battle;

/// <summary>Battles with their views, which release the shots and remove the dead.</summary>
public sealed class FiguresOnTheFieldTests
{
    /// <summary>
    /// Shared by all tests of the class, while the host, battle and scene are new for each one,
    /// because xUnit creates an instance per test.
    /// </summary>
    private static readonly Library library = new(Library.Folder, DeviceScreen.SmallestStep);

    private readonly HeadlessHost host = new(library);
    private readonly BattleSession battle;
    private readonly BattleScene scene;

    public FiguresOnTheFieldTests()
    {
        // The fixed seed makes the battle's random choices repeatable.
        battle = new BattleSession(new WorldManagers(TestConfiguration.Load(), random: new Randomizer(seed: 3))
        {
            Battles = { Level = 13, CastleWave = 13 },
        });
        scene = new BattleScene(battle);
        host.Show(new Game(scene));
        // Deferred platforms are left out, so units are put only where a tower can hold them.
        Filter platforms = battle.World.Filter<BattlePlatform>().Without<Deferred>();
        foreach (var platform in platforms)
            battle.World.SpawnUnitOn(platform);
        host.Run(1);
    }

    [Fact]
    public void Defenders_shoot_and_the_fallen_leave_the_field()
    {
        Filter enemies = battle.World.Filter<Enemy>(), ready = battle.World.Filter<Enemy>().With<Ready>();
        Filter shots = battle.World.Filter<Shot>();
        var atFirst = enemies.Count;
        var mostShots = 0;
        for (var second = 0; second < 30; second++)
        {
            host.Run(1);
            // Shots are counted once a second, so short peaks in between go unseen. The upper
            // limit of 20 would be passed if spent shots were not removed.
            mostShots = Math.Max(mostShots, shots.Count);
        }

        Assert.InRange(mostShots, 1, 20);
        Assert.True(enemies.Count < atFirst);
        // Every enemy that is ready has exactly one figure, so none is missing and none of a
        // fallen enemy stays behind.
        Assert.Equal(ready.Count, scene.All<EnemyUnitController>().Count());
    }

    [Fact]
    public void Shots_that_hit_an_enemy_at_once_show_a_number_each()
    {
        // Waits until two shots are in flight at the same time, as both are needed to land
        // together.
        Filter shots = battle.World.Filter<Shot>().With<MovesToPosition>();
        while (shots.Count < 2)
            host.NextFrame();
        var target = battle.World.Get<Shot>(shots.First).target;
        // Gives the shots the same target and moves each to the last point of its own path, so
        // that both hit in the next frame.
        foreach (var shot in shots)
        {
            battle.World.Get<Shot>(shot).target = target;
            battle.World.Get<Position>(shot).position = battle.World.Get<MovesToPosition>(shot).points[^1];
        }

        host.NextFrame();

        Assert.Equal(2, scene.All<DamageNumbers>().Single().All<Counter>().Count());
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_tower_cracks_before_it_falls(bool isSaved)
    {
        Filter towers = battle.World.Filter<BattlePlatform>().Without<Deferred>();
        var tower = towers.First;
        // With both components, the tower is still cracking. Taking away PreparesDestroy alone
        // lets it fall; taking away Destroying as well, before the next frame, saves it and must
        // keep the collapse silent.
        battle.World.Add<Destroying>(tower);
        battle.World.Add<PreparesDestroy>(tower);
        host.NextFrame();
        Assert.Contains(Sounds.Crack, host.Speaker.Played);

        battle.World.Del<PreparesDestroy>(tower);
        if (isSaved)
            battle.World.Del<Destroying>(tower);
        host.NextFrame();
        Assert.Equal(!isSaved, host.Speaker.Played.Contains(Sounds.Collapse));
    }

    [Fact]
    public void A_tap_on_what_a_defender_asks_for_sends_the_commandant()
    {
        Filter defenders = battle.World.Filter<WallUnit>(), queued = battle.World.Filter<BattlePlatform>().With<Queued>();
        var defender = defenders.First;
        battle.World.Add<RequiresFirstAid>(defender);
        battle.World.Add<UpdateTiming>(defender);
        host.Run(0.1f);

        var place = battle.World.Get<Position>(defender).position;
        // The offset from the defender's position leads to the sign of his request; a tap on the
        // defender himself would not test it.
        host.Tap(place.X + 23, place.Y + 36);
        host.Run(0.1f);

        // The queued platform must be the one on which the asking defender stands.
        Assert.Equal(
            battle.World.Get<AssignedToPlatform>(defender).platformId,
            battle.World.Get<BattlePlatform>(queued.First).platformId);
    }

    [Fact]
    public void Gold_is_taken_by_a_tap()
    {
        var heap = battle.World.NewEntityWithId();
        battle.World.Set(heap, new Gold { amount = 15 });
        battle.World.Set(heap, new Position { position = new Vector3(150, 120, 0) });
        // The heap needs a moment on the field before it can be tapped.
        host.Run(0.6f);

        host.Tap(150, 125);
        host.Run(0.1f);
        // The money is credited within 0.1 seconds of the tap, but the heap's entity may remain
        // for a while and must be gone 1.2 seconds later.
        Assert.Equal(15, (double)battle.State.battleReward.moneyFromField);

        host.Run(1.2f);
        Assert.False(heap.IsAlive);
    }

    [Fact]
    public void A_pause_freezes_everybody_where_he_is()
    {
        // The list is fixed before the pause, so the same figures are compared before and after,
        // even if the scene changes.
        var figures = scene.All<BattleFigure>().Select(shown => shown.Figure).ToList();
        battle.Manager.OnPaused(true);
        // The times are read after pausing. A second of host time must then leave every track
        // where it is.
        var times = figures.Select(figure => figure.Track!.Time).ToList();
        host.Run(1);
        Assert.Equal(times, figures.Select(figure => figure.Track!.Time));

        battle.Manager.OnPaused(false);
        host.Run(0.1f);
        Assert.All(figures, figure => Assert.True(figure.TimeScale > 0));
    }
}
