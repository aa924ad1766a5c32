/*
 * Checks how defenders choose targets, deal damage, wait, leave or die, and which kind of unit
 * comes next. Each test builds its own TestBattle, places entities, advances time with Run and
 * reads components back from the world. Many states are set by hand, as adding or deleting a
 * component is enough to start or end a request. The tests on new units instead let the battle
 * draw the kind and read it after a single step.
 */
using Tarrowind.Bulwarth.Battle.Model.Components.Multipliers;
using Tarrowind.Bulwarth.Battle.Model.Components.Supply.Colors;
using Tarrowind.Bulwarth.Battle.Model.Systems.Units;

namespace Tarrowind.Bulwarth.Tests.Battle;

public sealed class DefenderTests
{
    [Fact]
    public void Aims_at_a_wounded_enemy_within_reach_or_else_at_the_nearest()
    {
        // The enemy at 20 is out of reach, so the first part ends without a target. Of the later
        // ones, 200 counts as nearest and not 150, because defenders stand at the high end of the
        // x axis.
        var battle = new TestBattle();
        var defender = battle.AddDefender(201);
        battle.AddEnemy(x: 20);
        battle.Run();
        Assert.False(battle.World.Has<Target>(defender));

        battle.AddEnemy(x: 150);
        var nearest = battle.AddEnemy(x: 200);
        battle.AddEnemy(x: 180);
        battle.Run();
        Assert.Equal(nearest, battle.World.Get<Target>(defender).targetEntity);

        // Starts afresh so that no target is left from before. The enemy with 50 health at 100
        // must win over those at 200 and 250, though both are nearer.
        battle = new TestBattle();
        defender = battle.AddDefender(201);
        battle.AddEnemy(x: 200);
        var hurt = battle.AddEnemy(x: 100);
        battle.World.Get<Health>(hurt).currentAmount = 50;
        battle.AddEnemy(x: 250);
        battle.Run();
        Assert.Equal(hurt, battle.World.Get<Target>(defender).targetEntity);
    }

    [Fact]
    public void Deals_its_damage_a_second_whatever_the_frame_rate()
    {
        foreach (var framesPerSecond in new[] { 30, 60, 144 })
        {
            // The enemy loses 50 health in 5 seconds, which is 10 a second. That takes 150 steps
            // at 30 frames a second and 720 at 144, so damage counted by frames would miss the
            // tolerance of 1.
            var battle = new TestBattle();
            battle.AddDefender(201);
            var enemy = battle.AddEnemy(health: 1000);
            battle.Run(5, framesPerSecond);
            Assert.Equal(950, battle.World.Get<Health>(enemy).currentAmount, 1f);
        }
    }

    [Fact]
    public void Is_stronger_on_a_tower_of_its_kind_and_with_super_damage_and_weaker_the_longer_it_waits()
    {
        // Both defenders start from 10 damage a second, and the booster multiplies both. Only the
        // magician on 206 also gets the multiplier of the special tower; the archer on 205 shows
        // the value without it.
        var battle = new TestBattle(boosters: BoosterType.SuperDamage);
        var magician = battle.AddDefender(206, WallUnitType.Magician);
        var archer = battle.AddDefender(205);
        battle.Run();
        var data = battle.Config.data;
        var booster = battle.Config.Booster(BoosterType.SuperDamage).multiplier;
        battle.Run();
        Assert.Equal(10 * booster * data.wall.specialTowerMultiplier, battle.World.DamagePerSecond(magician), 0.01f);
        Assert.Equal(10 * booster, battle.World.DamagePerSecond(archer), 0.01f);

        battle.World.Add<RequiresWater>(archer);
        // The wait lasts 10 seconds. The lambda runs the battle while the sequence is read, so the
        // durations add up: the multiplier is read after 1, 5 and 8 seconds, once for each of the
        // three stages.
        battle.World.StartAction(archer, 10);
        Assert.Equal([data.unitsCommon.firstAttackMp, data.unitsCommon.midAttackMp, data.unitsCommon.lastAttackMp],
            new[] { 1f, 4f, 3f }.Select(seconds =>
            {
                battle.Run(seconds);
                return battle.World.Get<UnitEndItemAttackMultiplier>(archer).multValue;
            }));
        Assert.True(battle.World.Has<RedTimer>(archer));

        // Swapping the open request for the fulfilled one must restore the full multiplier of 1
        // and remove the red timer within one step.
        battle.World.Del<RequiresWater>(archer);
        battle.World.Add<RequiredWater>(archer);
        battle.Run();
        Assert.Equal(1, battle.World.Get<UnitEndItemAttackMultiplier>(archer).multValue);
        Assert.False(battle.World.Has<RedTimer>(archer));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Without_help_it_dies_and_without_ammunition_it_leaves_for_good(bool towerBreaks)
    {
        var battle = new TestBattle();
        var hurt = battle.AddDefender(201);
        var empty = battle.AddDefender(203);
        battle.World.Add<RequiresFirstAid>(hurt);
        battle.World.Add<RequiresAmmo>(empty);
        // Both waits end after 1 second. The checks come at about 0.5 + 0.7 = 1.2 seconds, when
        // the wounded one must be dead and the one without ammunition still on his way out.
        battle.World.StartAction(hurt, 1);
        battle.World.StartAction(empty, 1);

        battle.Run(0.5f);
        // Breaks the tower under the leaving defender halfway through his wait, which must not
        // change how it ends for him.
        if (towerBreaks)
            battle.World.Add<Destroying>(battle.Place(203));
        battle.Run(0.7f);
        Assert.Equal((false, true), (hurt.IsAlive, empty.IsAlive));

        // Gives him time to walk off. No platform may keep HasAssignedUnit afterwards, or it would
        // stay taken by somebody who is gone.
        battle.Run(30);
        Filter taken = battle.World.Filter<HasAssignedUnit>();
        Assert.Equal((false, 0), (empty.IsAlive, taken.Count));
    }

    [Fact]
    public void Critical_hits_add_to_the_damage_of_all_others()
    {
        var battle = new TestBattle();
        var defender = battle.AddDefender(201);
        battle.AddDefender(203);
        // Only this defender hits critically; the one on 203 adds plain damage. The range below
        // leaves room for 13 to 40 critical hits, which means 8,800 to 9,340 health left.
        battle.World.Set(defender, new CriticalHit { probability = 1, hit = 1 });
        var enemy = battle.AddEnemy(health: 10_000);

        battle.Run(20);

        // In 20 seconds, the two defenders deal 400 damage. Critical hits, about one a second, add 20 each.
        Assert.InRange(battle.World.Get<Health>(enemy).currentAmount, 10_000 - 400 - 40 * 20, 10_000 - 400 - 13 * 20);
    }

    [Theory]
    [InlineData(WallUnitType.Thrower, WallUnitType.Archer)]
    [InlineData(WallUnitType.Magician, WallUnitType.Thrower)]
    public void A_new_kind_comes_first_in_its_wave(WallUnitType first, WallUnitType second)
    {
        // The first battle only serves to look up the wave that unlocks the kind; the second one
        // starts in that wave.
        var wave = new TestBattle().Config.Unit(first).unlockLevel;
        var battle = new TestBattle(wave);

        Assert.Equal([first, second, second], new[] { 0, 1, 2 }.Select(_ => Spawn(battle)));

        static WallUnitType Spawn(TestBattle battle)
        {
            battle.World.Add<SpawnWallUnit>(battle.World.NewEntityWithId());
            battle.Run();
            // Takes the last unit that the filter yields as the newest, so this depends on the
            // filter keeping the order in which units were added.
            Filter units = battle.World.Filter<WallUnit>();
            var last = Entity.None;
            foreach (var unit in units)
                last = unit;
            return battle.World.Get<UnitType>(last).type;
        }
    }

    [Theory]
    [InlineData(4, new[] { WallUnitType.Archer, WallUnitType.Thrower })]
    [InlineData(40, new[] { WallUnitType.Archer, WallUnitType.Thrower, WallUnitType.Magician })]
    public void All_unlocked_kinds_come_equally_often_but_seldom_twice_in_a_row(int wave, WallUnitType[] kinds)
    {
        const int Draws = 1000;

        var battle = new TestBattle(wave);
        // The drawn kind is stored as UnitType on the generator's entity. Deleting it after each
        // reading makes the next step draw again.
        var generator = battle.Only<UnitTypeGenerator>();
        List<WallUnitType> drawn = [];
        for (var i = 0; i < Draws; i++)
        {
            battle.Run();
            drawn.Add(battle.World.Get<UnitType>(generator).type);
            battle.World.Del<UnitType>(generator);
        }

        // With two kinds, the share is 500 and the repeats are 250; with three, they are 333 and
        // 111.
        var share = Draws / kinds.Length;
        // How often each kind would come twice in a row if the last draw made no difference.
        var repeats = share / kinds.Length;
        // Order sorts by enum value, so the kinds in the test data must be listed in that order
        // too.
        Assert.Equal(kinds, drawn.Distinct().Order());
        Assert.All(kinds, kind =>
        {
            // For two kinds, each must come 450 to 550 times, and follow itself at least once but
            // at most 187 times.
            Assert.InRange(drawn.Count(next => next == kind), share * 0.9, share * 1.1);
            Assert.InRange(drawn.Zip(drawn.Skip(1)).Count(pair => pair == (kind, kind)), 1, repeats * 0.75);
        });
    }
}
