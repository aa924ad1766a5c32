/*
 * Checks how battle progress and balances are restored from JSON, repaired when they don't fit,
 * and written back. Restore builds a whole WorldManagers over an in-memory save, so the tests run
 * through the same loading as the other managers. Tests of lasting changes save, then build a
 * second WorldManagers over the same saves and compare. Several cases depend on the rule that the
 * first two castles count for at most 20 waves.
 */
namespace Tarrowind.Bulwarth.Tests.World;

public sealed class SavedProgressTests
{
    [Fact]
    public void A_new_player_stands_before_the_first_wave_with_one_full_mine()
    {
        var state = Restore("{}");

        Assert.Equal((0, 1, 0), (state.Level, state.Castle, state.CastleWave));
        Assert.Equal(new Dictionary<int, int> { [1] = 0, [2] = 0, [3] = 0 }, state.CastleWaves);
        // Castles 2 and 3 start at 500, the time that Restore gives as the clock, while castle 1
        // starts at 0 and so has had time to fill its mine.
        Assert.Equal(new Dictionary<int, long> { [1] = 0, [2] = 500, [3] = 500 }, state.CastleTakeMoneyTimes);
    }

    [Fact]
    public void Everything_comes_back_from_the_save_also_castles_that_are_gone()
    {
        // Castle 9 isn't among the castles of a new state, and the entries don't stand in order of
        // castles. The time of 5000000000 exceeds an int, so it fails if times are read as 32-bit
        // numbers.
        const string Saved = """
            {"level":23,"level_on_the_way":true,"castle":2,
            "super_speed":1,"super_damage":2,"super_prod":3,"magic_wand":4,"hurricane":5,
            "waves":[{"castle":1,"wave":20},{"castle":2,"wave":3},{"castle":9,"wave":1},{"castle":3,"wave":0}],
            "times":[{"castle":1,"time":5000000000},{"castle":2,"time":7},{"castle":9,"time":8},{"castle":3,"time":9}]}
            """;
        var saves = TestSaves.With("battle", Saved);
        var state = Restore(saves);

        Assert.Equal((23, 2, 3), (state.Level, state.Castle, state.CastleWave));
        Assert.Equal([1, 2, 3, 4, 5], Enum.GetValues<BoosterType>().Select(state.GetBoosterAmount));
        // Both sides pass through JSONNode, so line breaks don't matter, but an entry that was
        // dropped, such as castle 9, would show.
        Assert.Equal(JSONNode.Parse(Saved).ToString(), saves.Saved("battle"));
    }

    [Fact]
    public void A_damaged_save_still_starts()
    {
        // Castle 7 is brought down to 3, the last one. Of the two entries for castle 3 the later
        // wins, which gives wave 2; a plain insert into a dictionary would throw on the second.
        var state = Restore("""{"level":5,"castle":7,"waves":[{"castle":3,"wave":1},{"castle":3,"wave":2}]}""");

        Assert.Equal((3, 2), (state.Castle, state.CastleWave));
    }

    /// <summary>
    /// Castles 1 and 2 count for at most 20 victories, and castle 3 for all it has. So 24, 17 and 0
    /// give 20 + 17 = 37 instead of the saved 41, while 20, 20 and 24 stay at 64. The waves of the
    /// castles themselves are kept as saved.
    /// </summary>
    [Theory]
    [InlineData(41, 24, 17, 0, 37)]
    [InlineData(23, 23, 0, 0, 20)]
    [InlineData(20, 23, 0, 0, 20)]
    [InlineData(64, 20, 20, 24, 64)]
    [InlineData(11, 11, 0, 0, 11)]
    public void Victories_in_old_castles_no_longer_count_in_older_saves(int level, int first, int second, int third, int expected)
    {
        var state = Restore($$"""
            {"level":{{level}},"waves":[
            {"castle":1,"wave":{{first}}},{"castle":2,"wave":{{second}}},{"castle":3,"wave":{{third}}}]}
            """);

        Assert.Equal(expected, state.Level);
        Assert.Equal((first, second, third), (state.CastleWaves[1], state.CastleWaves[2], state.CastleWaves[3]));
    }

    /// <summary>
    /// The description names the next wave in the furthest castle reached, not in the one where the
    /// player stands. With 24 waves in castle 1 that castle is finished, so the answer is castle 2,
    /// wave 1; with 20, 20 and 18 it is castle 3, wave 19.
    /// </summary>
    [Theory]
    [InlineData(1, 4, 0, 0, 1, 5)]
    [InlineData(1, 24, 0, 0, 2, 1)]
    [InlineData(1, 20, 20, 18, 3, 19)]
    [InlineData(3, 20, 20, 18, 3, 19)]
    [InlineData(2, 20, 22, 24, 3, 25)]
    public void The_choice_between_two_saves_tells_how_far_the_player_has_come_wherever_they_are(
        int stands, int first, int second, int third, int castle, int wave)
    {
        var save = new Save($$"""
            {"gm": {"save": [{"key": "battle", "data": {"castle": {{stands}}, "waves": [
                {"castle": 1, "wave": {{first}} }, {"castle": 2, "wave": {{second}} }, {"castle": 3, "wave": {{third}} }] } }] } }
            """);

        Assert.Equal(SavedWaves.Describe(castle, wave, gold: 0, crystals: 0), SavedWaves.Describe(save));
    }

    [Theory]
    [InlineData(12.5, 12.5)]
    [InlineData(double.PositiveInfinity, 0)]
    [InlineData(double.NaN, 0)]
    [InlineData(-50, 0)]
    public void A_balance_that_no_game_can_reach_is_not_loaded(double saved, double expected)
    {
        // The number is written by PDouble, as in a real save, so the value itself is refused here
        // and not its format.
        var saves = TestSaves.With("shopping", $$"""{"money":"{{new PDouble(saved)}}","crystals":"{{new PDouble(saved)}}"}""");

        var purse = new WorldManagers(TestConfiguration.Load(), saves).Shopping.State;

        Assert.Equal<(double, double)>((expected, expected), (purse.Money, purse.Crystals));
    }

    /// <summary>
    /// The code names the wave to be played next, so 12 means 11 victories. A value of 0 must not
    /// lead to -1, and a code without the entry leaves the level of 4.
    /// </summary>
    [Theory]
    [InlineData("""{"wave_level":12}""", 11)]
    [InlineData("""{"wave_level":0}""", 0)]
    [InlineData("""{"wave_level":41}""", 40)]
    [InlineData("{}", 4)]
    public void A_bonus_code_may_set_the_wave_for_good(string code, int expected)
    {
        var saves = TestSaves.With("battle", """{"level":4}""");
        var world = new WorldManagers(TestConfiguration.Load(), saves);

        world.Progress.ReplaceBasicParameters(JSONNode.Parse(code));
        Assert.Equal(expected, world.Battles.Level);
        saves.Save(SavePriority.Default);

        Assert.Equal(expected, new WorldManagers(TestConfiguration.Load(), saves).Battles.Level);
    }

    [Theory]
    [InlineData("in the first castle", 5, 1, 12)]
    [InlineData("the first castle's last wave", 5, 1, 20)]
    [InlineData("the next castle's first wave", 21, 1, 21)]
    [InlineData("a later castle", 5, 1, 25)]
    [InlineData("on a visit in an old castle", 46, 1, 50)]
    [InlineData("back, on a visit", 46, 2, 25)]
    [InlineData("back to the beginning", 46, 3, 1)]
    [InlineData("the last wave", 25, 2, 60)]
    [InlineData("past the last wave", 25, 2, 75)]
    [InlineData("back from there", 75, 1, 60)]
    public void A_bonus_code_leaves_the_player_as_if_they_had_won_all_earlier_waves(string when, int from, int castle, int wave)
    {
        var config = TestConfiguration.Load();
        var saves = new SavesInMemory();
        var world = new WorldManagers(config, saves);
        var player = world.Battles;
        // This player reached the wave by the ordinary way and serves as the model: after the
        // code, level, castle and waves of all castles must equal theirs.
        var other = new Journey(wave, config).Player.Battles;
        while (player.Wave < from)
        {
            player.WinWave(config);
            player.MoveOn(config);
        }

        // Visits the given castle and wins one more wave there. Where this is an old castle, the
        // extra victory must not survive the code, or the waves would differ from those of the
        // model.
        player.Castle = castle;
        player.WinWave(config);

        world.Progress.ReplaceBasicParameters(JSONNode.Parse($$"""{"wave_level":{{wave}}}"""));
        AssertArrived(player);
        saves.Save(SavePriority.Default);
        AssertArrived(new WorldManagers(config, saves).Battles);

        // Runs once on the live state and once on a state loaded from the save, since a code could
        // work in memory and still be lost on restart.
        void AssertArrived(BattleSaveState arrived)
        {
            Assert.True(wave == arrived.NextWave(config), when);
            Assert.Equal((other.Level, other.Castle), (arrived.Level, arrived.Castle));
            Assert.Equal(other.CastleWaves, arrived.CastleWaves);
        }
    }

    [Fact]
    public void Whoever_shows_boosters_hears_of_every_change()
    {
        // The wand is set before anyone listens, so this first change isn't heard. The event
        // carries the new amount and not the difference: 1 + 2 is heard as 3, and a hurricane
        // taken from none as -1.
        var state = new BattleSaveState { BoosterMagicWandAmount = 1 };
        var heard = new List<(BoosterType, int)>();
        state.EventBoosterPay += (booster, amount) => heard.Add((booster, amount));

        state.IncrementBooster(BoosterType.MagicWand, 2);
        state.BoosterHurricaneAmount--;

        Assert.Equal([(BoosterType.MagicWand, 3), (BoosterType.Hurricane, -1)], heard);
    }

    private static BattleSaveState Restore(string saved) => Restore(TestSaves.With("battle", saved));

    /// <summary>
    /// The fixed clock of 500 makes the start times of the mines predictable.
    /// </summary>
    private static BattleSaveState Restore(ISaveProvider saves) =>
        new WorldManagers(TestConfiguration.Load(), saves, totalTime: static () => 500).Battles;
}
