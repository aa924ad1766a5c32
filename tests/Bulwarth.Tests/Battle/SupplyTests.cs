/*
 * Follows the commandant as he fetches items from workshops, carries them in two hands and brings
 * them to defenders or fires. Tests tap places through Tap, which also runs one step, let time
 * pass or wait with RunUntil for a certain moment, and compare the contents of Hands. Many cases
 * depend on when a second tap, a cancellation or a dropped item comes in. A long random run checks
 * that no mixture of taps leaves the commandant or the workshops stuck.
 */
using Tarrowind.Bulwarth.Battle.Model.Components.Production;
using Tarrowind.Bulwarth.Battle.Model.Components.Tasks;
using static Tarrowind.Bulwarth.Battle.Model.InventoryItemType;

namespace Tarrowind.Bulwarth.Tests.Battle;

/// <summary>Supplying defenders: from the tap on a workshop to the delivery of the requested item.</summary>
public sealed class SupplyTests
{
    /// <summary>
    /// These are place ids, used with Place just like the platform ids from 201 on. As constants,
    /// they can appear in the attributes of the theories.
    /// </summary>
    private const long Barracks = 101, Hospital = 102, Armory = 103, Guild = 104, Warehouse = 105, Well = 106, Obelisk = 107;

    [Fact]
    public void The_commandant_fetches_arrows_and_serves_the_archer()
    {
        var battle = new TestBattle();
        var archer = Ask(battle, 201, new RequiresAmmo { type = Arrows });

        // Both orders are given at the start, and the tower is served after the armory because it
        // was tapped later.
        Tap(battle, Armory);
        Tap(battle, 201);
        battle.Run(8);

        Assert.False(battle.World.HasOpenRequest(archer));
        Assert.Equal([None, None], Hands(battle));
        Assert.False(battle.World.Has<ExecutesCommand>(battle.Commandant));
        // The armory has made new arrows after its first ones were taken, without another tap.
        Assert.True(battle.World.Has<ProducedItem>(battle.Place(Armory)));
    }

    /// <summary>
    /// 0 cancels nothing. The hospital was never ordered, so cancelling it must leave the other
    /// three places as they are.
    /// </summary>
    [Theory]
    [InlineData(0, new[] { Armory, Guild, Warehouse })]
    [InlineData(Armory, new[] { Guild, Warehouse })]
    [InlineData(Guild, new[] { Armory, Warehouse })]
    [InlineData(Warehouse, new[] { Armory, Guild })]
    [InlineData(Hospital, new[] { Armory, Guild, Warehouse })]
    public void Places_are_visited_in_the_order_of_the_taps(long cancelled, long[] expected)
    {
        var battle = new TestBattle();
        // Gives the workshops time to produce before the first tap.
        battle.Run(5);
        Tap(battle, Armory);
        Tap(battle, Guild);
        Tap(battle, Warehouse);
        battle.Run(0.5f);

        // Cancels one of the orders while the commandant is on his way to the first place, the armory.
        if (cancelled != 0)
            battle.World.Add<ForceClicked>(battle.Place(cancelled));

        Assert.Equal(expected, Visits(battle, 15));
        // The counter of the sequence starts again from 0 once all orders are done, including
        // those that were cancelled.
        Assert.Equal(0, battle.World.Get<Sequence>(battle.Commandant).order);
    }

    [Fact]
    public void Two_taps_fill_two_hands_and_the_armory_goes_on()
    {
        var battle = new TestBattle();
        Tap(battle, Armory);
        // Taps again while the commandant waits at the armory for the first item.
        battle.Run(2);
        Tap(battle, Armory);

        battle.Run(10);
        Assert.Equal([Arrows, Arrows], Hands(battle));

        // With both hands full, the commandant must not take anything from the guild. Its product
        // stays there, and his command still has to end.
        Tap(battle, Guild);
        battle.Run(5);
        Assert.Equal([Arrows, Arrows], Hands(battle));
        Assert.True(battle.World.Has<ProducedItem>(battle.Place(Guild)));
        Assert.True(battle.World.Has<ProducedItem>(battle.Place(Armory)));
        Assert.False(battle.World.Has<ExecutesCommand>(battle.Commandant));
    }

    /// <summary>
    /// The columns are the building, a full other hand, a wave that allows one hand, a late second
    /// tap, and whether he stays. He stays only if the other hand is free and may be used.
    /// </summary>
    [Theory]
    [InlineData(Armory, false, false, false, true)]
    [InlineData(Armory, true, false, false, false)]
    [InlineData(Armory, true, false, true, false)]
    [InlineData(Armory, false, true, false, false)]
    [InlineData(Armory, false, true, true, false)]
    [InlineData(Well, false, false, false, true)]
    [InlineData(Well, true, false, false, false)]
    [InlineData(Well, true, false, true, false)]
    public void A_second_tap_keeps_the_commandant_only_if_he_may_fill_another_hand(
        long building, bool isOtherHandFull, bool isOneHandWave, bool isLate, bool stays)
    {
        var battle = new TestBattle(castle: 2, change: (_, wave) => wave["tasks"]["use_one_hand"] = isOneHandWave);
        // The bottles go into the first hand, so the fetched item is expected in the second; hence
        // the index 1 below.
        if (isOtherHandFull)
            battle.World.AddItem<BottleItem>(battle.World.Get<Inventory>(battle.Commandant));
        Tap(battle, building);
        RunUntil(battle, () => battle.World.WaitsAt(battle.Commandant, battle.Place(building)));
        // The early tap comes while he waits for the first item, the late one just after he has
        // received it. Both must lead to the same result.
        if (!isLate)
            Tap(battle, building);
        RunUntil(battle, () => Hands(battle)[isOtherHandFull ? 1 : 0] != None);
        if (isLate)
            Tap(battle, building);
        battle.Run(0.1f);

        Assert.Equal(stays, battle.World.Has<ExecutesCommand>(battle.Commandant));
        battle.Run(10);
        // In the end, both hands are full if he stayed for a second item or had one from the
        // start. In a wave for one hand, the other remains empty.
        Assert.Equal(stays || isOtherHandFull, !Hands(battle).Contains(None));
    }

    [Theory]
    [InlineData(Armory, Arrows)]
    [InlineData(Well, Water)]
    public void What_is_fetched_waits_for_the_hand_that_is_just_being_emptied(long building, InventoryItemType item)
    {
        var battle = new TestBattle(castle: 2);
        var inventory = battle.World.Get<Inventory>(battle.Commandant);
        // Both hands are filled, so nothing can be taken until the first one is emptied.
        battle.World.AddItem<ProjectileItem>(inventory);
        battle.World.AddItem<BottleItem>(inventory);
        battle.Run(5);
        Tap(battle, building);
        RunUntil(battle, () => battle.World.WaitsAt(battle.Commandant, battle.Place(building)));
        // Waits until less than a twentieth of the well's work is left, so that the water is ready
        // while the hand is still being emptied.
        if (building == Well)
            RunUntil(battle, () => battle.World.PartLeft(battle.Place(Well)) is > 0 and < 0.05f);

        // The item must land in the hand that was dropped empty, and the bottles in the other one
        // must stay.
        battle.World.DropSlotItem(inventory.slots[0]);
        battle.Run(1);

        Assert.Equal([item, Bottles], Hands(battle));
    }

    [Fact]
    public void The_hospital_works_only_when_asked()
    {
        var battle = new TestBattle();
        battle.Run(5);
        Assert.False(battle.World.Has<ProducedItem>(battle.Place(Hospital)));

        // The first tap only starts production, and the kit stays at the hospital. The second tap
        // fetches it, and no new one is begun.
        Tap(battle, Hospital);
        battle.Run(5);
        Assert.True(battle.World.Has<ProducedItem>(battle.Place(Hospital)));

        Tap(battle, Hospital);
        battle.Run(10);
        Assert.Equal([FirstAid, None], Hands(battle));
        Assert.False(battle.World.Has<ProducedItem>(battle.Place(Hospital)));
    }

    [Fact]
    public void The_obelisk_turns_first_aid_into_magic_and_nothing_into_nothing()
    {
        var battle = new TestBattle(castle: 3);
        // Without first aid in his hands, the obelisk gives nothing, and the commandant goes on to
        // the well instead of waiting there.
        Tap(battle, Obelisk);
        Tap(battle, Well);
        battle.Run(12);
        Assert.Equal([Water, None], Hands(battle));

        // The kit goes into the free second hand. Only that one is turned into magic; the water
        // stays.
        battle.World.AddItem<FirstAidItem>(battle.World.Get<Inventory>(battle.Commandant));
        Tap(battle, Obelisk);
        battle.Run(12);
        Assert.Equal([Water, MagicHeal], Hands(battle));
    }

    [Fact]
    public void Two_taps_on_the_obelisk_change_two_kits()
    {
        var battle = new TestBattle(castle: 3);
        var inventory = battle.World.Get<Inventory>(battle.Commandant);
        battle.World.AddItem<FirstAidItem>(inventory);
        battle.World.AddItem<FirstAidItem>(inventory);
        Tap(battle, Obelisk);
        // The second tap comes while the first kit is being changed. It must count for the other
        // kit and not get lost.
        RunUntil(battle, () => battle.World.Has<WaitsFinish>(battle.Commandant));
        Tap(battle, Obelisk);
        battle.Run(10);

        Assert.Equal([MagicHeal, MagicHeal], Hands(battle));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void After_a_magic_wand_the_obelisk_takes_first_aid_as_always(bool isOnHisWay)
    {
        var battle = new TestBattle(castle: 3);
        var inventory = battle.World.Get<Inventory>(battle.Commandant);
        battle.World.AddItem<BottleItem>(inventory);
        battle.World.AddItem<FirstAidItem>(inventory);
        if (isOnHisWay)
            Tap(battle, Obelisk);
        battle.Run(0.2f);
        // The wand is used 0.2 seconds into the battle, either after the commandant was sent to
        // the obelisk or before. In both cases, the kit must end up as magic and the bottles stay.
        battle.State.instantBooster = BoosterType.MagicWand;
        battle.Run(0.2f);
        if (!isOnHisWay)
            Tap(battle, Obelisk);
        battle.Run(5);

        Assert.Equal([Bottles, MagicHeal], Hands(battle));
    }

    [Fact]
    public void Throwing_an_item_away_twice_does_not_lose_the_next_one()
    {
        var battle = new TestBattle();
        var inventory = battle.World.Get<Inventory>(battle.Commandant);
        var hand = inventory.slots[0];

        // Dropping from an empty hand must leave no mark, or the next item put there would be
        // thrown away at once.
        battle.World.DropSlotItem(hand);
        Assert.False(battle.World.Has<ForceDropped>(hand));

        battle.World.AddItem<WaterItem>(inventory);
        battle.World.DropSlotItem(hand);
        battle.Run(0.1f);
        // The second drop comes 0.1 seconds after the first, while that one is still going on. The
        // water added afterwards must survive a full second.
        battle.World.DropSlotItem(hand);
        battle.Run(0.15f);
        Assert.Equal([None, None], Hands(battle));
        battle.World.AddItem<WaterItem>(inventory);
        battle.Run(1);
        Assert.Equal([Water, None], Hands(battle));
    }

    [Fact]
    public void Water_puts_out_a_fire()
    {
        var battle = new TestBattle(castle: 2);
        battle.World.AddItem<WaterItem>(battle.World.Get<Inventory>(battle.Commandant));
        battle.World.Add<Fire>(battle.Place(201));

        Tap(battle, 201);
        // Putting out the fire uses up the water, so both hands are empty afterwards.
        battle.Run(4);

        Assert.False(battle.World.Has<Fire>(battle.Place(201)));
        Assert.Equal([None, None], Hands(battle));
    }

    /// <summary>
    /// Projectiles are refused although they are ammunition too: the type has to match the request.
    /// </summary>
    [Theory]
    [InlineData(Arrows, true)]
    [InlineData(Projectile, false)]
    [InlineData(FirstAid, false)]
    public void An_archer_takes_only_what_he_asked_for(InventoryItemType brought, bool served)
    {
        var battle = new TestBattle();
        var inventory = battle.World.Get<Inventory>(battle.Commandant);
        // Water fills the first hand and must stay there in every case; the item under test is in
        // the second.
        battle.World.AddItem<WaterItem>(inventory);
        if (brought == Arrows)
            battle.World.AddItem<ArrowsItem>(inventory);
        else if (brought == Projectile)
            battle.World.AddItem<ProjectileItem>(inventory);
        else
            battle.World.AddItem<FirstAidItem>(inventory);
        var archer = Ask(battle, 201, new RequiresAmmo { type = Arrows });

        Tap(battle, 201);
        battle.Run(4);

        Assert.Equal(served, !battle.World.Has<RequiresAmmo>(archer));
        Assert.Equal([Water, served ? None : brought], Hands(battle));
    }

    [Fact]
    public void Who_is_called_off_serves_nobody_from_afar()
    {
        var battle = new TestBattle();
        battle.World.AddItem<FirstAidItem>(battle.World.Get<Inventory>(battle.Commandant));
        var wounded = Ask(battle, 201, new RequiresFirstAid());
        Tap(battle, 201);
        battle.Run(0.5f);

        // Here the cancellation goes to the defender, not to his platform. The commandant keeps
        // the kit, fetches arrows with his free hand, and the request stays open.
        battle.World.Add<ForceClicked>(wounded);
        Tap(battle, Armory);
        battle.Run(4);

        Assert.True(battle.World.Has<RequiresFirstAid>(wounded));
        Assert.Equal([FirstAid, Arrows], Hands(battle));
    }

    [Theory]
    [InlineData(-1, true)]
    [InlineData(0, true)]
    [InlineData(7, false)]
    public void A_request_that_is_served_while_green_counts_as_served_without_delay(float lateBy, bool expected)
    {
        // Green lasts 6 seconds of 14. Help within 4 seconds is still green; with a delay of 7, it
        // comes after green but before the wait runs out at 14, so the wounded one is served, only
        // too late to count.
        var battle = new TestBattle(change: (main, _) =>
            main["collections"]["castles"][0]["wait_item_timing"]["ammo"] = JSONNode.Parse("[6, 4, 4]"));
        battle.World.AddItem<FirstAidItem>(battle.World.Get<Inventory>(battle.Commandant));
        // A negative value means that the commandant is at the tower before the defender asks for anything.
        if (lateBy < 0)
            battle.World.Set(battle.Commandant, new StandOnPlatform { platformId = 201 });
        var wounded = Ask(battle, 201, new RequiresFirstAid());

        battle.Run(lateBy);
        Tap(battle, 201);
        battle.Run(4);

        Assert.False(battle.World.Has<RequiresFirstAid>(wounded));
        Assert.Equal(expected, battle.World.Has<GotWithoutDelay>(wounded));
    }

    [Fact]
    public void Barracks_train_when_nobody_stands_in_the_door_or_comes_home()
    {
        var battle = new TestBattle();
        Filter defenders = battle.World.Filter<WallUnit>();

        // The second call still gives 1, because the first defender stands in the door. Moved
        // aside by 100, he lets another be trained. Then both are moved away, but one is coming
        // home, and that blocks the barracks again.
        Assert.Equal(1, Trained());
        Assert.Equal(1, Trained());
        battle.World.Get<Position>(defenders.First).position.X -= 100;
        Assert.Equal(2, Trained());
        foreach (var defender in defenders)
            battle.World.Get<Position>(defender).position.X -= 100;
        battle.World.Add<ComingBack>(defenders.First);
        Assert.Equal(2, Trained());

        // Orders one defender, waits 4 seconds and returns how many there are in all, not how many
        // are new.
        int Trained()
        {
            Tap(battle, Barracks);
            battle.Run(4);
            return defenders.Count;
        }
    }

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public void Whatever_is_tapped_the_commandant_comes_to_rest_and_the_workshops_go_on(int castle)
    {
        var battle = TestBattle.Shipped(60, castle);
        // The castle's number is the seed, so a failing run can be repeated.
        var random = new Random(castle);
        Filter workshops = battle.World.Filter<Building>(), towers = battle.World.Filter<BattlePlatform>();
        // Defenders who have no platform and are not walking to one.
        Filter newcomers = battle.World.Filter<WallUnit>().Without<AssignedToPlatform>().Without<MovesToPosition>();
        Filter hands = battle.World.Filter<InventorySlot>(), queue = battle.World.Filter<Queued>();

        for (var tap = 0; tap < 600; tap++)
        {
            // A filter listed more than once is drawn more often: towers three times in eight,
            // workshops twice, the others once each. One pick in ten is a cancellation instead of
            // a tap.
            var tapped = Pick(random.GetItems([workshops, workshops, towers, towers, towers, newcomers, hands, queue], 1)[0]);
            if (random.Next(10) == 0)
                battle.World.Add<ForceClicked>(tapped);
            else
                battle.Tap(tapped);
            Fight(0.2f);
        }

        // After 600 taps in about 120 seconds, a quiet minute lets the last orders finish. Then
        // the queue must be empty, and the workshops must have something ready.
        Fight(60);
        Assert.True(queue.IsEmpty);
        Assert.False(battle.World.Has<ExecutesCommand>(battle.Commandant));
        foreach (var place in new[] { Armory, Guild, Warehouse })
            Assert.True(battle.World.Has<ProducedItem>(battle.Place(place)));

        // Picks an entity at random, each with the same chance. If the filter is empty, the wall
        // is returned, so a tap always has a target.
        Entity Pick(Filter candidates)
        {
            var skipped = random.Next(Math.Max(candidates.Count, 1));
            foreach (var candidate in candidates)
                if (skipped-- == 0)
                    return candidate;
            return battle.Wall;
        }

        // Runs the battle, but restores the health of wall and enemies every frame, so that neither side wins.
        void Fight(float seconds)
        {
            // Platforms are left out, so damage to towers is not undone.
            Filter fighters = battle.World.Filter<Health>().Without<BattlePlatform>();
            for (var end = battle.World.BattleTime + seconds; battle.World.BattleTime < end; battle.Run())
                foreach (var fighter in fighters)
                    battle.World.Get<Health>(fighter).currentAmount = battle.World.Get<Health>(fighter).startAmount;
        }
    }

    /// <summary>
    /// Production takes 10 seconds. The booster halves that to 5, and the artifact then takes off
    /// its power in seconds: 10 / 2 - 1 = 4, and with a power of 5 nothing is left.
    /// </summary>
    [Theory]
    [InlineData(false, 0, 10)]
    [InlineData(true, 0, 5)]
    [InlineData(true, 1, 4)]
    [InlineData(true, 5, 0)]
    public void Boosters_and_artifacts_make_production_quicker(bool booster, float artifact, float seconds)
    {
        var battle = new TestBattle(change: SetSpeed, boosters: booster ? [BoosterType.SuperProduction] : []);
        battle.Player.Artifacts.InstallArtifact(battle.Config.collections.artifacts[8]);

        // Checks shortly before and shortly after the expected moment. Math.Max keeps the time
        // from becoming negative when production takes no time.
        battle.Run(Math.Max(seconds - 0.1f, 0));
        Assert.False(battle.World.Has<ProducedItem>(battle.Place(Armory)));
        battle.Run(0.2f);
        Assert.True(battle.World.Has<ProducedItem>(battle.Place(Armory)));

        // Runs before the battle is created, so the workshops start with the changed times. In the
        // raw string, single braces belong to the JSON and double ones insert the artifact's
        // power.
        void SetSpeed(JSONNode main, JSONNode wave)
        {
            foreach (var building in main["collections"]["buildings"])
                building["prod_time"][0]["amount"][0] = 10;
            main["collections"]["artifact_stats"] = JSONNode.Parse(
                $$"""[{ "id": 1, "name": "production", "type": 5, "power": {{artifact}} }]""");
        }
    }

    /// <summary>
    /// Tests the condition before each step, so it stops in the first step where it holds, or at
    /// once if it already does. After 15 seconds of battle time, the test fails instead of running
    /// forever.
    /// </summary>
    private static void RunUntil(TestBattle battle, Func<bool> isReached)
    {
        for (var end = battle.World.BattleTime + 15; !isReached(); battle.Run())
            Assert.True(battle.World.BattleTime < end, "It did not come to that.");
    }

    /// <summary>Runs the battle, and returns the ids of the places where the commandant arrives, in order.</summary>
    private static List<long> Visits(TestBattle battle, float seconds)
    {
        // TakePlace is looked for after every step, so a place counts once per step in which the
        // component is present. The expected lists therefore rely on it lasting for one step only.
        List<long> places = [];
        for (var end = battle.World.BattleTime + seconds; battle.World.BattleTime < end; battle.Run())
            if (battle.World.TryGet<TakePlace>(battle.Commandant, out var arrival))
                places.Add(arrival.placeId);
        return places;
    }

    /// <summary>
    /// The step after the tap makes the battle handle it before the next one, which keeps the order
    /// of several taps clear.
    /// </summary>
    private static void Tap(TestBattle battle, long place)
    {
        battle.Tap(battle.Place(place));
        battle.Run();
    }

    /// <summary>Adds an archer who has just made this request.</summary>
    private static Entity Ask<T>(TestBattle battle, long platform, T request) where T : struct
    {
        var archer = battle.AddDefender(platform);
        battle.World.Set(archer, request);
        // Starts the wait that goes with the request; the step that follows lets the battle take
        // it in.
        battle.World.Add<UpdateTiming>(archer);
        battle.Run();
        return archer;
    }

    /// <summary>
    /// Lists the items by slot, with None for an empty hand. The list is new each time and does not
    /// follow later changes.
    /// </summary>
    private static List<InventoryItemType> Hands(TestBattle battle) =>
        battle.World.Get<Inventory>(battle.Commandant).slots.ConvertAll(battle.World.GetTypeInSlot);
}
