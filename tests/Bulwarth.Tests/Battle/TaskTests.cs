/*
 * Plays short battles in which the wave sets tasks, and checks what loses such a wave. The tasks
 * are written into the wave's configuration through the change callback, so they are in place
 * before the battle begins. The tests then act on the world directly or by taps and let time pass.
 * AssertFailed reads the outcome while the wave goes on, from failedTasks and from Defeated on the
 * wall. EndWave kills the only enemy, for tasks that are decided at the end. One test covers how
 * long untouched loot stays, on which the collecting tasks depend.
 */
using Tarrowind.Bulwarth.Battle.Model.Components.Tasks;
using Tarrowind.Bulwarth.Battle.View.Towers;

namespace Tarrowind.Bulwarth.Tests.Battle;

public sealed class TaskTests
{
    [Fact]
    public void A_wave_can_set_every_task()
    {
        var battle = new TestBattle(castle: 3, change: static (_, wave) => wave["tasks"] = JSONNode.Parse("""
            {
              "take_coins_count": 1, "take_trophy_count": 1, "dont_throw_items": true, "use_one_hand": true,
              "no_delays_need_count": 1, "avoid_yellow": true, "avoid_red": true, "max_yellow": 1, "max_red": 1,
              "repair_towers_time": 1
            }
            """));

        // Compares with the whole enum in ascending order, so a task type that no key above
        // creates fails the test, and so does a task that is created twice.
        Assert.Equal(Enum.GetValues<TaskType>(), battle.Tasks.Select(static task => task.Type).Order());
    }

    /// <summary>
    /// The wave asks for 2 of a thing. Having done 2 wins it; having done 1 loses it, and
    /// failedTasks then holds the task with the 2 that were asked for, not the 1 that is missing.
    /// </summary>
    [Theory]
    [InlineData("take_coins_count", TaskType.TakeCoins, 2, true)]
    [InlineData("take_coins_count", TaskType.TakeCoins, 1, false)]
    [InlineData("take_trophy_count", TaskType.TakeTrophy, 2, true)]
    [InlineData("take_trophy_count", TaskType.TakeTrophy, 1, false)]
    [InlineData("no_delays_need_count", TaskType.NoDelay, 2, true)]
    [InlineData("no_delays_need_count", TaskType.NoDelay, 1, false)]
    public void What_is_missing_when_the_last_enemy_falls_loses_the_wave(string key, TaskType task, int done, bool wins)
    {
        var battle = new TestBattle(castle: 3, change: (_, wave) => wave["tasks"][key] = 2);
        for (var i = 0; i < done; i++)
        {
            // Each round uses another platform, 201 and then 202, so that the second archer does
            // not need the place of the first.
            if (task == TaskType.NoDelay)
                ServeArcher(battle, 201 + i);
            else
                battle.Tap(task == TaskType.TakeCoins ? Drop(battle, new Gold { amount = 5 }) : Drop(battle, new Trophy()));
        }

        // Lets the last taps take effect before the enemy dies, as they would otherwise compete
        // with the end of the wave.
        battle.Run();
        EndWave(battle);

        // The task counts pieces, not their worth: one piece of 5 earns 5 money and still fails a
        // task that asks for 2.
        Assert.Equal(task == TaskType.TakeCoins ? 5 * done : 0, battle.State.battleReward.moneyFromField);
        Assert.Equal((wins, !wins), (battle.State.battleWon.Value, battle.State.battleDefeated.Value));
        Assert.Equal(wins ? [] : new() { [task] = 2 }, battle.State.failedTasks);
    }

    [Fact]
    public void Loot_that_nobody_taps_vanishes()
    {
        // With a life of 4 seconds the trophy must be untouched after 3.9 and gone after 4.2, and
        // it must not count as collected.
        var battle = new TestBattle(change: (main, _) => main["data"]["trophy_for_kill"]["time"] = 4);
        var trophy = Drop(battle, new Trophy());

        battle.Run(3.9f);
        Assert.True(trophy.IsAlive);
        Assert.False(battle.World.Has<Dead>(trophy));
        battle.Run(0.3f);
        Assert.Equal((false, 0), (trophy.IsAlive, battle.State.TrophyCount));
    }

    [Fact]
    public void A_rule_that_is_broken_loses_the_wave()
    {
        // One filled slot keeps the rule and the second breaks it. Both checks use the same
        // battle, which shows that the failure comes from the second item.
        var oneHand = WithTask("use_one_hand", true);
        var slots = oneHand.World.Get<Inventory>(oneHand.Commandant).slots;
        oneHand.World.Add<Item>(slots[0]);
        AssertFailed(oneHand, null);
        oneHand.World.Add<Item>(slots[1]);
        AssertFailed(oneHand, TaskType.OneHand);

        var dontThrow = WithTask("dont_throw_items", true);
        var inventory = dontThrow.World.Get<Inventory>(dontThrow.Commandant);
        dontThrow.World.AddItem<ArrowsItem>(inventory);
        dontThrow.World.AddItem<WaterItem>(inventory);
        // Handing over the arrows takes an item out of the inventory without breaking the rule;
        // only dropping the water from the second slot does.
        dontThrow.World.TakeItemByType(inventory, InventoryItemType.Arrows);
        AssertFailed(dontThrow, null);
        dontThrow.World.DropSlotItem(inventory.slots[1]);
        AssertFailed(dontThrow, TaskType.DontThrow);
    }

    /// <summary>A second item fails the task, unless the first is on its way to a tower that still stands.</summary>
    [Theory]
    [InlineData(true, TowerState.Standing, false)]
    [InlineData(true, TowerState.Trembling, false)]
    [InlineData(true, TowerState.Ruin, true)]
    [InlineData(false, TowerState.Standing, true)]
    public void A_second_item_fails_the_one_hand_task_if_the_first_has_nowhere_to_go(
        bool isForTower, TowerState whenOrdered, bool loses)
    {
        var battle = WithTask("use_one_hand", true);
        var tower = battle.Place(201);
        var hand = battle.World.Get<Inventory>(battle.Commandant).slots[0];
        battle.World.Set(battle.AddDefender(201), new RequiresAmmo { type = InventoryItemType.Arrows });
        battle.Run(5);
        // Place 103 provides the first item; the loop below waits until it is in the first slot.
        // The optional order for 201 gives that item a destination.
        Order(103);
        if (isForTower)
            Order(201);
        // OrderAnother is called once for each state of the tower, and orders place 105 only in
        // the state that the test case names.
        OrderAnother(TowerState.Standing);
        while (!battle.World.Has<Item>(hand))
            battle.Run();

        // Destroying together with PreparesDestroy makes the tower tremble. Taking PreparesDestroy
        // away below leaves a ruin, to which the first item can no longer be brought.
        battle.World.Add<Destroying>(tower);
        battle.World.Add<PreparesDestroy>(tower);
        battle.World.Add<Cancelled>(tower);
        battle.Run();
        OrderAnother(TowerState.Trembling);
        battle.World.Del<PreparesDestroy>(tower);
        OrderAnother(TowerState.Ruin);

        battle.Run(5);
        AssertFailed(battle, loses ? TaskType.OneHand : null);

        void OrderAnother(TowerState now)
        {
            if (now == whenOrdered)
                Order(105);
        }

        void Order(long place)
        {
            battle.Tap(battle.Place(place));
            battle.Run();
        }
    }

    [Fact]
    public void Towers_share_the_time_for_their_repairs()
    {
        // The 6 seconds are used up by both towers together: after 2.5 seconds they have taken 5,
        // after 3.5 seconds 7. Neither would exceed the limit alone.
        var battle = WithTask("repair_towers_time", 6);
        battle.Run(2);
        foreach (var tower in new[] { battle.Place(201), battle.Place(202) })
        {
            battle.World.Set(tower, new Destroying { startDestroyTime = (long)battle.World.BattleTime });
            battle.World.Add<TookForTask>(tower);
        }

        battle.Run(2.5f);
        AssertFailed(battle, null);
        battle.Run(1);
        AssertFailed(battle, TaskType.Tower);
    }

    [Theory]
    [InlineData("avoid_yellow", true, 0.9f, null)]
    [InlineData("avoid_yellow", true, 1.2f, TaskType.AvoidYellow)]
    [InlineData("avoid_red", true, 1.2f, null)]
    [InlineData("max_red", 2, 2.5f, null)]
    [InlineData("max_red", 1, 2.5f, TaskType.MaxRed)]
    [InlineData("max_yellow", 2, 1.5f, null)]
    [InlineData("max_yellow", 1, 1.5f, TaskType.MaxYellow)]
    public void Who_waits_too_long_too_often_loses_the_wave(string key, object value, float seconds, TaskType? failed)
    {
        var battle = new TestBattle(change: (main, wave) =>
        {
            // Gives green, yellow and red one second each, so a request is yellow from 1 to 2
            // seconds and red from 2 to 3. Both defenders wait alike, so at 1.5 seconds there are
            // two yellow requests: too many for a maximum of 1, but not for 2.
            main["collections"]["castles"][0]["wait_item_timing"]["ammo"] = JSONNode.Parse("[1, 1, 1]");
            wave["tasks"][key] = value is int count ? count : true;
        });
        foreach (var platform in new[] { 201, 202 })
        {
            var defender = battle.AddDefender(platform);
            battle.World.Set(defender, new RequiresAmmo { type = InventoryItemType.Arrows });
            battle.World.Add<UpdateTiming>(defender);
        }

        battle.Run(seconds);
        AssertFailed(battle, failed);
        // The 3.1 seconds that follow would carry a green request into yellow, so a win here also
        // needs waiting to stop counting once the last enemy has fallen.
        EndWave(battle);
        Assert.Equal(failed == null, battle.State.battleWon.Value);
    }

    private static TestBattle WithTask(string key, JSONNode value) => new(change: (_, wave) => wave["tasks"][key] = value);

    private static Entity Drop<T>(TestBattle battle, T loot) where T : struct
    {
        var entity = battle.World.NewEntityWithId();
        battle.World.Set(entity, loot);
        return entity;
    }

    /// <summary>Adds an archer who asks for arrows, and delivers them while his request is still green.</summary>
    private static void ServeArcher(TestBattle battle, long platform)
    {
        // Puts the arrows straight into the commandant's hands, so only the way to the platform
        // takes time. The final check makes sure that the delivery itself worked, before a test
        // draws conclusions about the task.
        var archer = battle.AddDefender(platform);
        battle.World.Set(archer, new RequiresAmmo { type = InventoryItemType.Arrows });
        battle.World.Add<UpdateTiming>(archer);
        battle.World.AddItem<ArrowsItem>(battle.World.Get<Inventory>(battle.Commandant));
        battle.Tap(battle.Place(platform));
        battle.Run(4);
        Assert.False(battle.World.Has<RequiresAmmo>(archer));
    }

    /// <summary>
    /// Needs exactly one living enemy, as Only fails otherwise. The outcome in the battle's state
    /// can be read after the 3.1 seconds, not right after the kill.
    /// </summary>
    private static void EndWave(TestBattle battle)
    {
        battle.World.Get<Health>(battle.Only<Enemy>()).currentAmount = 0;
        battle.Run(3.1f);
    }

    /// <summary>
    /// Runs the battle once first, so that the rules see what the test has just changed. Null means
    /// that no task has failed and the wall is not defeated; the battle can then go on to a further
    /// check.
    /// </summary>
    private static void AssertFailed(TestBattle battle, TaskType? task)
    {
        battle.Run();
        Assert.Equal(task == null ? [] : [task.Value], battle.State.failedTasks.Keys);
        Assert.Equal(task != null, battle.World.Has<Defeated>(battle.Wall));
    }
}
