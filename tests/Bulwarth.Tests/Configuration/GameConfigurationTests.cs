/*
 * Pins down how the game's configuration is read, checked and looked up. Most tests call
 * TestConfiguration.Load, which parses the three built-in JSON files, lets a lambda edit the trees
 * and loads the outcome, so an edit stays within its test. Problems surface at two stages: loading
 * throws a ConfigurationException listing what can't be read, while ConfigurationCheck.Faults
 * inspects a configuration that did load. Edits address array positions from 0, whereas the
 * messages name records by their ids, so enemies[3] comes back as "enemies 4".
 */
using Tarrowind.Bulwarth.Configuration.Base;

namespace Tarrowind.Bulwarth.Tests.Configuration;

public sealed class GameConfigurationTests
{
    [Fact]
    public void What_ships_is_sound() => Assert.Empty(ConfigurationCheck.Faults(TestConfiguration.Load()));

    [Fact]
    public void The_check_names_all_faults_at_once()
    {
        // The damaged values must still be readable. Otherwise Load would throw here and the check
        // would not be reached.
        var config = TestConfiguration.Load((main, waves, offers) =>
        {
            main["collections"]["units"][1]["dps"][2]["amount"].Remove(0);
            main["collections"]["enemies"][3]["attack_radius"] = 400;
            main["collections"]["castles"][0]["requires_ammo_prob"] = 0.7;
            waves["waves"][6]["sets"][0]["units"][0]["id"] = 99;
            waves["waves"][11]["tasks"]["take_coins_count"] = 30;
            offers["offers"][0]["name"] = "OFFER_NOBODY_WROTE";
        });

        // Assert.Collection wants exactly six faults in this order. The order is that of the check
        // and not of the edits: the castle's fault comes before the enemy's, although the enemy
        // was changed first. The offer at position 0 has the id 2, hence "offers 2".
        Assert.Collection(ConfigurationCheck.Faults(config),
            fault => Assert.Contains("units 2 dps of castle 3", fault),
            fault => Assert.Contains("castles 1 requires_…_prob", fault),
            fault => Assert.Contains("enemies 4 attack_radius", fault),
            fault => Assert.Contains("waves 7 sets 1 id", fault),
            fault => Assert.Contains("waves 12 tasks", fault),
            fault => Assert.Contains("offers 2 name", fault));
    }

    [Fact]
    public void Everything_unreadable_is_named_with_its_place()
    {
        // The edits run inside the asserted call too. Assert.Throws accepts just this exact
        // exception type, so an edit that fails with another exception fails the test.
        var error = Assert.Throws<ConfigurationException>(() => TestConfiguration.Load((main, waves, offers) =>
        {
            main["data"].Remove("wall");
            main["data"]["tower"]["hps"] = JSONNode.Array();
            // The list already has an entry for castle 2, and the added one lands at position 3.
            // Entries without an id are named by position from 0 in brackets, hence "damage [3]".
            main["collections"]["boosters"][4]["damage"].Add(JSONNode.Parse("""{ "castle": 2, "amount": 1 }"""));
            // Text is refused here because it holds no number. A number written as text, such as
            // "21", is accepted.
            waves["waves"][4]["win_reward"]["money"] = "much";
            main["collections"]["castles"][1].Remove("wait_item_timing");
            main["collections"]["fortune_outcomes"][0].Remove("reward");
            offers["offers"][0].Remove("trigger");
            main["collections"]["castles"][0]["wait_item_timing"]["water"] = JSONNode.Array();
            foreach (var needed in new[] { "upgrade_prices", "units", "upgradeUnitsCriticalHit", "enemies" })
                main["collections"][needed] = JSONNode.Array();
        }));

        // Twelve edits give twelve messages in one exception, so reading has to go on after a
        // fault. The comparison includes the order: main file, waves, offers, and within the main
        // file data before collections, whatever the order of the edits.
        Assert.Equal(
        [
            "main_defaults.json: data tower hps must not be empty",
            "main_defaults.json: data wall is missing",
            "main_defaults.json: collections upgrade_prices must not be empty",
            "main_defaults.json: collections units must not be empty",
            "main_defaults.json: collections upgradeUnitsCriticalHit must not be empty",
            "main_defaults.json: collections enemies must not be empty",
            "main_defaults.json: collections boosters 4 damage [3] repeats the castle 2",
            "main_defaults.json: collections castles 1 wait_item_timing water must not be empty",
            "main_defaults.json: collections castles 2 wait_item_timing is missing",
            "main_defaults.json: collections fortune_outcomes 1 reward is missing",
            "waves_defaults.json: waves 5 win_reward money must be a number",
            "offers_defaults.json: offers 2 trigger is missing",
        ], error.Faults);
    }

    [Fact]
    public void A_record_that_must_be_there_is_named_when_it_is_missing()
    {
        // Loading succeeds here. It is the indexer that throws, because no castle has the id 9.
        var error = Assert.Throws<ConfigurationException>(static () => TestConfiguration.Load().collections.castles[9]);

        Assert.Equal(["main_defaults.json: collections castles 9 is missing"], error.Faults);
    }

    /// <summary>
    /// The three downloads fail in different ways: no content, text that isn't JSON, and valid JSON
    /// without a single wave.
    /// </summary>
    [Theory]
    [InlineData("")]
    [InlineData("<html>Not found</html>")]
    [InlineData("""{ "waves": [] }""")]
    public void A_download_that_cannot_be_used_gives_way_to_the_built_in_copy(string download)
    {
        var config = new GameConfiguration();
        // Load asks for the text of a file by its name. Only the waves are answered with the bad
        // download, so the fallback is tested for one file while the others are sound.
        config.Load(name => name == GameConfiguration.WavesFile ? download : ConfigurationFiles.BuiltIn(name));

        Assert.True(config.initialized);
        // 60 is the number of waves in the built-in file, so this number has to follow when waves
        // are added or removed there.
        Assert.Equal(60, config.collections.waves.Count);
    }

    [Fact]
    public void Numbers_are_read_generously_and_what_is_optional_may_be_missing()
    {
        var config = TestConfiguration.Load((main, waves, _) =>
        {
            main["data"]["map_unlock_level"] = "21";
            main["data"]["clans_unlock_wave"] = 10.5;
            main["data"]["heal_unlock_level"] = 7.5;
            foreach (var member in new[] { "win_reward", "loose_reward", "tasks" })
                waves["waves"][11].Remove(member);
        });

        // Halves go to the even neighbour: 10.5 becomes 10 and 7.5 becomes 8. Cutting off would
        // give 7 for the second, and rounding halves up would give 11 for the first.
        Assert.Equal((21, 10, 8), (config.data.mapUnlockLevel, config.data.clansUnlockLevel, config.data.healUnlockLevel));
        // The indexer takes an id, so this is the record that was edited at position 11.
        var wave = config.collections.waves[12];
        Assert.Equal((0, 0, false), (wave.winReward.money, wave.looseReward.tokens, wave.tasks.HasSomething));
        // These two records are as shipped. Their lists must be empty and not null, since
        // Assert.Empty fails on null.
        Assert.Empty(config.collections.castles[3].deferredTowers);
        Assert.Empty(config.collections.boosters[0].damageByCastle);
    }

    [Fact]
    public void A_product_without_a_name_for_its_store_goes_by_the_common_one()
    {
        var config = TestConfiguration.Load((main, _, _) =>
        {
            main["collections"]["shop_items"][0]["iap"] = "gold.small";
            // The name is set to a JSON null and not removed, so the member is present but has no
            // value.
            main["collections"]["shop_items"][0]["iap_android"] = JSONNode.Null();
        });

        Assert.Equal("gold.small", new ShopItem(config.collections.shopItems.First()).PlatformInAppName);
    }

    [Fact]
    public void Records_are_found_by_id_whatever_their_order()
    {
        var config = TestConfiguration.Load((main, _, _) =>
        {
            var levels = main["collections"]["levels"];
            // Index pairs the ids with their places: 0 has 5, 1 has 2, 2 has 9 and 3 has 2 again.
            // The place is also written into a value, which later tells the two records with id 2
            // apart.
            foreach (var (place, id) in new[] { 5, 2, 9, 2 }.Index())
            {
                levels[place]["id"] = id;
                levels[place]["archer_use_time_mp"] = place;
            }

            // Removing position 4 moves the later records down, so repeating it leaves just the
            // four edited ones.
            while (levels.Count > 4)
                levels.Remove(4);
        });

        var levels = config.collections.levels;
        // The repeated id is listed once, at the place of its first record, but looking it up
        // gives the value 3 of the later one.
        Assert.Equal([5, 2, 9], levels.Select(level => level.Id));
        Assert.Equal(3, levels[2].archerItemUseMult);
        Assert.Equal((1, 3), (levels.FirstEntity!.archerItemUseMult, levels.LastEntity!.archerItemUseMult));
        // GetById answers null for an unknown id, where the indexer throws.
        Assert.Null(levels.GetById(1));
    }
}
