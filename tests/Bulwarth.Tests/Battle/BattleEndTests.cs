/*
 * Checks how a battle is decided and what the decision leaves behind in level, lives, rewards,
 * pauses and saved data. Most tests empty the health of the enemy or of the wall and then run the
 * battle, because the outcome is only drawn from that health in later ticks. A victory is
 * announced about three seconds after the last enemy falls, a defeat within about one, and the
 * lengths of the runs are chosen around these delays.
 */
using R3;

namespace Tarrowind.Bulwarth.Tests.Battle;

public sealed class BattleEndTests
{
    [Fact]
    public void A_victory_raises_the_level_and_pays_once()
    {
        // With an interval of 5 the won wave 5 falls on the fortune wheel's turn, which accounts
        // for the free spin expected at the end.
        var battle = new TestBattle(wave: 5, change: (main, _) => main["data"]["fortune_wheel"]["waves_interval"] = 5);
        Defeat(battle, battle.Only<Enemy>());

        // The two runs enclose the moment of victory: 2.9 seconds are too few, 3.1 are enough.
        battle.Run(2.9f);
        Assert.False(battle.State.battleWon.Value);
        battle.Run(0.2f);
        Assert.True(battle.State.battleWon.Value);
        Assert.Equal((5, 5), (battle.Save.Level, battle.Save.CastleWave));

        // Ends the player's pause. The victory's own pause must hold, or the wave would be won again.
        battle.Manager.OnPaused(false);
        battle.Run(5);
        Assert.Equal(5, battle.Save.Level);

        // The second call must add nothing. The wave pays 100 and the bonus 40, so 140 is right
        // and 180 would mean that the bonus was paid twice.
        battle.Manager.TakeBonus();
        battle.Manager.TakeBonus();
        Assert.Equal((140, 3), ((double)battle.Shopping.State.Money, (double)battle.Shopping.State.Crystals));
        Assert.Equal((2, 1), (battle.Player.Upgrades.State.SkillPoints, battle.Player.Fortune.State.FreeSpins));
    }

    [Fact]
    public void A_victory_in_an_old_castle_pays_but_does_not_make_the_next_wave_harder()
    {
        var battle = new TestBattle(wave: 25, change: (main, _) => main["data"]["fortune_wheel"]["waves_interval"] = 5);
        Defeat(battle, battle.Only<Enemy>());

        battle.Run(3.1f);

        // The castle's own wave moves on to 25 while the level stays at 24. Wave 25 is a multiple
        // of the interval 5 as well, yet it brings no free spin here.
        Assert.Equal((24, 25), (battle.Save.Level, battle.Save.CastleWave));
        Assert.Equal((100, 0), ((double)battle.State.battleReward.money, battle.State.battleReward.freeSpins));
    }

    [Theory]
    [InlineData(1, 20)]
    [InlineData(1, 29)]
    [InlineData(2, 60)]
    public void An_old_castle_fights_its_last_wave_again_and_pays_no_better_than_the_way_on(int castle, int won)
    {
        var config = TestConfiguration.Load();
        var waves = config.collections.waves;
        // CastleWave 22 lies beyond the castle's last wave, so the battle has to fall back to wave
        // 20 of the castle.
        var player = new WorldManagers(config) { Battles = { Level = won, Castle = castle, CastleWave = 22 } };
        var battle = new UnwatchedBattle(player);
        var army = battle.World.Get<Health>(battle.World.Only<Enemies>()).startAmount;
        // Recomputes the army from the configuration, as the sum over all sets of each unit's
        // number times its health in that set. This shows that wave 20 is fought in castle 1 and
        // wave 40 in castle 2.
        Assert.Equal(waves[castle * 20].sets.Sum(static set => set.units.Sum(unit => unit.Value * set.health[unit.Key])), army);

        foreach (var enemy in (Filter)battle.World.Filter<Enemy>())
            battle.World.Get<Health>(enemy).currentAmount = 0;
        battle.Run(4);

        var reward = battle.State.battleReward;
        // The wave after the last one won is the way on. Its reward is the upper limit for the
        // replay, and the lower limit of 1 makes sure that the replay still pays something.
        var ahead = waves.At(won + 1).winReward;
        Assert.Equal((20, won), (battle.WaveInCastle, player.Battles.Level));
        Assert.InRange((double)reward.money, 1, ahead.money);
        Assert.InRange((double)reward.bonusMoney, 1, ahead.bonusMoney);
        Assert.Equal((0, 0, 0), ((double)reward.crystals, reward.tokens, reward.boosterAmount));
    }

    [Fact]
    public void The_won_wave_and_its_reward_are_saved_together_before_any_page_shows_them()
    {
        var config = TestConfiguration.Load();
        var saves = new SavesInMemory();
        var battle = new UnwatchedBattle(new WorldManagers(config, saves));
        var level = 0;
        var gold = 0d;
        // The saves are read inside the notification itself. A level or reward that was saved only
        // after the pages had heard of the victory would still be missing here, and the comparison
        // below would fail.
        battle.State.BattleWon.Where(static won => won).Subscribe(_ => (level, gold) = AfterAKill());
        foreach (var enemy in (Filter)battle.World.Filter<Enemy>())
            battle.World.Get<Health>(enemy).currentAmount = 0;

        battle.Run(4);
        var reward = battle.State.battleReward;
        // Only the plain reward has been saved so far. The bonus follows when it is taken.
        Assert.Equal((1, (double)reward.money), (level, gold));

        battle.Manager.TakeBonus();
        Assert.Equal((1, (double)(reward.money + reward.bonusMoney)), AfterAKill());

        (int Level, double Gold) AfterAKill()
        {
            // Copies just the battle and shopping data into a new store and builds new managers on
            // it, so nothing can leak in from the running game's memory. OfType drops any null
            // among the loaded entries.
            string[] keys = ["battle", battle.Shopping.ToSaveData().Key];
            var kept = new SavesInMemory([.. keys.Select(saves.GetSaveDataByKey).OfType<SaveData>()]);
            var next = new WorldManagers(config, kept);
            return (next.Battles.Level, next.Shopping.State.Money);
        }
    }

    [Fact]
    public void A_broken_wall_costs_a_life_and_pays_a_little()
    {
        var battle = new TestBattle(wave: 5);
        // Hearts start at their maximum of 5, so the lost life shows as 4.
        battle.Lives.State.MaxHearts = 5;
        battle.Lives.State.Hearts = 5;
        Defeat(battle, battle.Wall);

        battle.Run(1.1f);

        Assert.True(battle.State.battleDefeated.Value);
        Assert.Equal((4, 4), (battle.Save.Level, battle.Lives.State.Hearts));
        Assert.Equal((20, 0), ((double)battle.State.battleReward.money, (double)battle.State.battleReward.crystals));
        // The defeat is visible on the field too: platform 201 lies in ruins and 206 burns.
        Assert.True(battle.World.Has<Destroying>(battle.Place(201)));
        Assert.True(battle.World.Has<Fire>(battle.Place(206)));
    }

    [Theory]
    [InlineData(5, 3, 2, 1)]
    [InlineData(25, 0, 0, 0)]
    public void Besides_gold_a_defeat_pays_only_on_the_way(int wave, double crystals, int tokens, int boosters)
    {
        // A defeat is given the same reward as a victory, so what is missing from the result has
        // been held back by the rule. Wave 5 pays everything, while wave 25 belongs to an old
        // castle and keeps only the gold.
        var battle = new TestBattle(wave, change: static (_, wave) => wave["loose_reward"] = wave["win_reward"]);
        Defeat(battle, battle.Wall);

        battle.Run(1.1f);

        var reward = battle.State.battleReward;
        Assert.Equal((100, 40), ((double)reward.money, (double)reward.bonusMoney));
        Assert.Equal((crystals, tokens, boosters), ((double)reward.crystals, reward.tokens, reward.boosterAmount));
    }

    [Theory]
    [InlineData(true, 105)]
    [InlineData(false, 25)]
    public void Gold_from_the_field_is_the_players_whoever_wins(bool wins, double gold)
    {
        var battle = new TestBattle(wave: 5);
        // The heap is tapped and collected before the battle is decided. Its 5 gold come on top of
        // 100 for a victory or 20 for a defeat.
        var heap = battle.World.NewEntityWithId();
        battle.World.Set(heap, new Gold { amount = 5 });
        battle.Tap(heap);
        battle.Run();

        Defeat(battle, wins ? battle.Only<Enemy>() : battle.Wall);
        battle.Run(3.1f);

        Assert.Equal(gold, (double)battle.Shopping.State.Money);
    }

    [Fact]
    public void What_is_decided_stays_decided()
    {
        var won = new TestBattle();
        Defeat(won, won.Only<Enemy>());
        // After one second the victory is settled but not yet announced. The wall that falls in
        // between must not turn it into a defeat.
        won.Run(1);
        Defeat(won, won.Wall);
        won.Run(3);
        Assert.Equal((true, false), (won.State.battleWon.Value, won.State.battleDefeated.Value));

        var lost = new TestBattle();
        Defeat(lost, lost.Wall);
        lost.Run(0.5f);
        Defeat(lost, lost.Only<Enemy>());
        lost.Run(5);
        Assert.Equal((false, true), (lost.State.battleWon.Value, lost.State.battleDefeated.Value));
    }

    [Fact]
    public void A_winner_stands_and_cheers_whatever_he_had_still_to_do()
    {
        var battle = new TestBattle();
        // The first tap sends the commandant off and the second leaves him another errand, so the
        // victory has both a walk and a waiting order to end.
        battle.Tap(battle.Place(103));
        battle.Tap(battle.Place(105));
        battle.Run(0.3f);
        Assert.True(battle.World.Has<MovesToPosition>(battle.Commandant));

        Defeat(battle, battle.Only<Enemy>());
        battle.Run(0.1f);
        var place = battle.World.Get<Position>(battle.Commandant).position;
        // Looks after each tick, because a walk that began and ended between two distant checks
        // would go unnoticed.
        for (var i = 0; i < 60; i++)
        {
            battle.Run();
            Assert.False(battle.World.Has<MovesToPosition>(battle.Commandant));
        }

        Assert.Equal(place, battle.World.Get<Position>(battle.Commandant).position);
    }

    [Fact]
    public void A_pause_lasts_until_its_last_holder_lets_go()
    {
        var battle = new TestBattle();
        var screen = new object();
        // Holding twice with the same object counts as one hold, since a single release further
        // down sets the battle going again.
        battle.State.HoldPause(screen);
        battle.State.HoldPause(screen);
        battle.Manager.OnPaused(true);

        battle.Manager.OnPaused(false);
        battle.Run(2);
        // The player has let go but the screen has not, so two seconds of running must not produce
        // a single tick.
        Assert.Equal(0, battle.World.Tick);

        battle.State.HoldPause(screen, false);
        battle.Run();
        Assert.Equal(1, battle.World.Tick);
    }

    /// <summary>
    /// Only empties the health. The battle has to run afterwards before anything follows from it.
    /// </summary>
    private static void Defeat(TestBattle battle, Entity entity) => battle.World.Get<Health>(entity).currentAmount = 0;
}
