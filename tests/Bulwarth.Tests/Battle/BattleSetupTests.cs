/*
 * Checks the field as it stands when a battle begins: who owes gold, which platforms are missing,
 * when enemies appear, and what the commandant carries. Most tests pass a change that edits the
 * configuration's JSON before the battle is built from it, and then read the components that the
 * setup systems have left. Where something depends on time, the battle is run for a moment first.
 */
using Tarrowind.Bulwarth.Battle.Model.Components.Booster;

namespace Tarrowind.Bulwarth.Tests.Battle;

public sealed class BattleSetupTests
{
    /// <summary>
    /// More enemies are marked than the task needs, 7 of 20 for a task of 5. The number of enemies
    /// is the limit: 9 are all marked, and so are 3, although 3 cannot satisfy a task of 5.
    /// </summary>
    [Theory]
    [InlineData(20, 5, 7)]
    [InlineData(9, 5, 9)]
    [InlineData(3, 5, 3)]
    public void Enough_enemies_leave_the_gold_that_a_task_asks_for(int enemies, int need, int marked)
    {
        var battle = new TestBattle(change: (_, wave) =>
        {
            wave["sets"][0]["units"][0]["amount"] = enemies;
            wave["tasks"]["take_coins_count"] = need;
        });

        Filter guaranteed = battle.World.Filter<MoneyGuarantee>();
        Assert.Equal(marked, guaranteed.Count);
    }

    [Theory]
    [InlineData(6, true, true)]
    [InlineData(7, false, true)]
    [InlineData(10, false, false)]
    public void The_castle_grows_and_one_platform_is_early(int wave, bool early, bool late)
    {
        // Both listed platforms are due by wave 10, but 202 comes ahead of that. At wave 6 both
        // are missing, at wave 7 only 205, at wave 10 neither.
        var battle = new TestBattle(wave, change: (main, _) =>
        {
            main["collections"]["castles"][0]["deferred_towers"] = JSONNode.Parse("[202, 205]");
            main["collections"]["castles"][0]["defer_towers_until"] = 10;
        });

        Assert.Equal((early, late), (IsDeferred(202), IsDeferred(205)));
        // Platform 201 is not in the list, so it stands from the start.
        Assert.False(IsDeferred(201));

        bool IsDeferred(long platform) => battle.World.Has<Deferred>(battle.Place(platform));
    }

    [Fact]
    public void Sets_appear_one_after_the_other()
    {
        var battle = new TestBattle(change: (_, wave) => wave["sets"] = JSONNode.Parse("""
            [
              { "index": 1, "time": 0, "units": [{ "id": 1, "amount": 2, "health": 50, "dps": 1 }] },
              { "index": 2, "time": 2, "units": [{ "id": 5, "amount": 1, "health": 300, "dps": 1 }] }
            ]
            """));
        Filter enemies = battle.World.Filter<Enemy>(), bosses = battle.World.Filter<Boss>();

        // The army counts sets that have yet to appear: 2 * 50 + 1 * 300 = 400.
        Assert.Equal(400, battle.World.Get<Health>(battle.Only<Enemies>()).startAmount);
        battle.Run();
        Assert.Equal([true, true, false], Appeared());
        battle.Run(2.1f);
        Assert.Equal([true, true, true], Appeared());
        Assert.Equal(1, bosses.Count);

        // All three enemies exist from the beginning. One who is still to come has an unfinished
        // PerformsAction, so an enemy has appeared if that component is missing or finished.
        List<bool> Appeared()
        {
            List<bool> appeared = [];
            foreach (var enemy in enemies)
                appeared.Add(!battle.World.TryGet<PerformsAction>(enemy, out var wait) || wait.finished);
            return appeared;
        }
    }

    [Fact]
    public void Chosen_boosters_are_used_up()
    {
        var battle = new TestBattle(boosters: [BoosterType.SuperSpeed, BoosterType.SuperDamage, BoosterType.Hurricane]);

        var save = battle.Save;
        var faster = battle.Config.Booster(BoosterType.SuperSpeed).multiplier;
        // Each permanent booster is taken off the saved amount, here from 0 to -1. The hurricane
        // was chosen as well but stays at 0, as it is not spent by the setup.
        Assert.Equal((-1, -1, 0), (save.BoosterSuperSpeedAmount, save.BoosterSuperDamageAmount, save.BoosterHurricaneAmount));
        // The commandant's speed without a booster is 100, and the multiplier comes from the
        // configuration.
        Assert.Equal(100 * faster, battle.World.Get<Movable>(battle.Commandant).moveSpeed);
        Assert.True(battle.World.Has<SuperDamageBooster>(battle.Commandant));
        Assert.Empty(battle.State.permanentBoosters);
    }

    [Theory]
    [InlineData(8, 1, 0)]
    [InlineData(9, 2, 1)]
    [InlineData(10, 2, 0)]
    public void The_second_hand_comes_with_a_wave_that_begins_with_a_request_for_each(int wave, int hands, int requests)
    {
        // With the second slot set to wave 9, wave 8 has one hand and waves 9 and 10 have two.
        // Only wave 9 itself opens with one hurt defender and one without ammunition.
        var battle = new TestBattle(wave, change: (main, _) => main["data"]["second_slot_wave"] = 9);
        Assert.Equal(hands, battle.World.Get<Inventory>(battle.Commandant).slots.Count);

        // The requests are not there at once, so the battle gets a second to raise them.
        battle.Run(1);
        Filter hurt = battle.World.Filter<AssignedToPlatform>().With<RequiresFirstAid>();
        Filter empty = battle.World.Filter<AssignedToPlatform>().With<RequiresAmmo>();
        Assert.Equal((requests, requests), (hurt.Count, empty.Count));
    }
}
