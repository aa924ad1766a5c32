/*
 * Gives the commandant orders that cross each other, such as a call home during a repair, and
 * checks that he ends up in the right place with no order stuck in the queue. Taps only mark
 * entities, and the next run of the battle acts on them, so the ticks between two taps decide
 * which order comes first. RunUntil advances the battle to the moment that a test wants to
 * disturb. Place 0 is home, 103 and 105 are buildings, and the places from 201 are towers.
 */
namespace Tarrowind.Bulwarth.Tests.Battle;

/// <summary>Orders that interrupt each other must leave the commandant visible and ready for the next order.</summary>
public sealed class CommandantOrdersTests
{
    /// <summary>
    /// xUnit creates the class anew for each case, so no case inherits orders from another.
    /// </summary>
    private readonly TestBattle battle = new();

    public enum Crossing
    {
        HomeOnTheWayToATower,
        HomeDuringARepair,
        QueuedTowerNeedsNothingAnyMore,
    }

    public enum CalledHome
    {
        BeforeTheOrder,
        OnTheWay,
        DuringTheRepair,
    }

    private BattleWorld World => battle.World;

    [Theory]
    [InlineData(Crossing.HomeOnTheWayToATower)]
    [InlineData(Crossing.HomeDuringARepair)]
    [InlineData(Crossing.QueuedTowerNeedsNothingAnyMore)]
    public void The_commandant_obeys_the_next_order(Crossing crossing)
    {
        var commandant = battle.Commandant;
        var tower = battle.Place(201);
        var armory = battle.Place(103);
        if (crossing == Crossing.HomeDuringARepair)
        {
            World.Add<Destroying>(tower);
            battle.Tap(tower);
            // The commandant is invisible while he repairs, so this waits until the work has begun
            // and the call home comes in the middle of it.
            RunUntil(() => World.Has<Invisible>(commandant));
            TapHome();
            RunUntil(() => !World.Has<Destroying>(tower));
        }
        else
        {
            // The defender asks for arrows and the commandant already holds some, which makes the
            // tap on the tower an order that he can carry out.
            var defender = battle.AddDefender(201);
            World.Set(defender, new RequiresAmmo { type = InventoryItemType.Arrows });
            World.AddItem<ArrowsItem>(World.Get<Inventory>(commandant));
            // Sends him to another place first, so that the tower is still waiting in the queue
            // when its request disappears.
            if (crossing == Crossing.QueuedTowerNeedsNothingAnyMore)
                battle.Tap(battle.Place(105));
            battle.Tap(tower);
            battle.Run(0.3f);
            if (crossing == Crossing.HomeOnTheWayToATower)
                TapHome();
            else
                World.Del<RequiresAmmo>(defender);
            // Keeps the defender from making another request, which would free a stuck queue and hide the bug.
            World.Get<WallUnit>(defender) = new WallUnit { minAttackDuration = 1000, maxAttackDuration = 1000 };
        }

        // Gives the crossed orders time to end before the next one, which must find him free.
        battle.Run(3);
        battle.Tap(armory);

        RunUntil(() => World.Get<Placement>(commandant).placeId == 103 && World.Stands(commandant));
        Assert.False(World.Has<Invisible>(commandant));
        Assert.False(World.Has<Queued>(tower));
    }

    [Theory]
    [InlineData(103)]
    [InlineData(206)]
    public void An_order_turns_the_commandant_round_on_his_way_home(long place)
    {
        // Platform 206 needs a request, or the tap on it would give him nothing to do there.
        World.Set(battle.AddDefender(206), new RequiresAmmo { type = InventoryItemType.Arrows });
        battle.Tap(battle.Place(105));
        battle.Run(1);
        TapHome();
        // Waits for the walk home itself, recognised by destination 0, and not merely for the tap
        // to be noticed.
        RunUntil(() => World.TryGet<MovesToPosition>(battle.Commandant, out var way) && way.destinationId == 0);

        battle.Tap(battle.Place(place));
        // The time is too short to reach home, so he must have turned round on the way.
        battle.Run(0.05f);

        Assert.Equal(place, World.Get<MovesToPosition>(battle.Commandant).destinationId);
        RunUntil(() => World.Get<Placement>(battle.Commandant).placeId == place && World.Stands(battle.Commandant));
    }

    /// <summary>
    /// An order given after the tap on the home button replaces the way home. Earlier orders are carried out first.
    /// </summary>
    [Theory]
    [InlineData(CalledHome.BeforeTheOrder, 201)]
    [InlineData(CalledHome.OnTheWay, 0)]
    [InlineData(CalledHome.DuringTheRepair, 0)]
    public void A_ruin_is_repaired_whenever_the_commandant_is_called_home(CalledHome moment, long staysAt)
    {
        var tower = battle.Place(201);
        World.Add<Destroying>(tower);
        // In this case the call home comes first and the ruin replaces it, so he stays at 201. In
        // the other two the call comes after the ruin, which is still repaired before he goes to
        // 0.
        if (moment == CalledHome.BeforeTheOrder)
        {
            battle.Tap(battle.Place(103));
            battle.Run(0.1f);
            TapHome();
            battle.Run();
        }

        battle.Tap(tower);
        if (moment != CalledHome.BeforeTheOrder)
        {
            // A walk means that he has set out but not arrived. Being invisible means that the
            // repair has begun.
            RunUntil(() => moment == CalledHome.OnTheWay
                ? World.Has<MovesToPosition>(battle.Commandant)
                : World.Has<Invisible>(battle.Commandant));
            TapHome();
        }

        RunUntil(() => !World.Has<Destroying>(tower));
        // Leaves time for the way home after the repair, or for him to show that he stays.
        battle.Run(5);
        Assert.Equal(staysAt, World.Get<Placement>(battle.Commandant).placeId);
    }

    [Theory]
    [InlineData(103, 201)]
    [InlineData(203, 201)]
    [InlineData(203, 103)]
    public void The_commandant_goes_home_when_he_has_been_wherever_he_was_sent_before(long first, long last)
    {
        // Both towers are in ruins, so each of them is a real errand in whichever case it is
        // tapped.
        World.Add<Destroying>(battle.Place(201));
        World.Add<Destroying>(battle.Place(203));
        battle.Tap(battle.Place(first));
        battle.Run();
        battle.Tap(battle.Place(last));
        battle.Run();
        TapHome();

        // Two waits in a row prove the order. Waiting only for place 0 could succeed before he had
        // been at the last place at all.
        RunUntil(() => World.Get<Placement>(battle.Commandant).placeId == last && World.Stands(battle.Commandant));
        RunUntil(() => World.Get<Placement>(battle.Commandant).placeId == 0);
    }

    [Fact]
    public void A_repair_goes_on_whatever_leaves_the_queue()
    {
        var tower = battle.Place(201);
        var next = battle.Place(203);
        var armory = battle.Place(103);
        World.Add<Destroying>(tower);
        World.Add<Destroying>(next);
        battle.Tap(tower);
        RunUntil(() => World.Has<Invisible>(battle.Commandant));
        battle.Tap(next);
        battle.Tap(armory);
        battle.Run();

        // During the repair of 201 the armory is clicked by force and 203 is tapped a second time,
        // both in one tick. The armory must leave the queue while the commandant stays where he is
        // working.
        World.Add<ForceClicked>(armory);
        battle.Tap(next);
        battle.Run();

        Assert.False(World.Has<Queued>(armory));
        Assert.True(World.Stands(battle.Commandant));
    }

    [Fact]
    public void A_defender_who_has_a_tower_cannot_be_sent_to_another()
    {
        var defender = battle.AddDefender(201);
        // Tapping a defender who already has a tower must not select him, or the tap on 203 would
        // move him there.
        battle.Tap(defender);
        battle.Run();
        battle.Tap(battle.Place(203));
        battle.Run();

        Assert.Equal(201, World.Get<AssignedToPlatform>(defender).platformId);
        Assert.False(World.Has<Selected>(defender));
    }

    /// <summary>
    /// The commandant is left out because he can carry GoHome himself, and only the button is meant
    /// to be clicked. The click takes effect in the next tick.
    /// </summary>
    private void TapHome() => World.AddToAll<Clicked>(World.Filter<GoHome>().Without<Commandant>());

    /// <summary>
    /// Checks the condition before each tick, so it returns without running if the condition
    /// already holds. The limit of 15 seconds is battle time and does not depend on the speed of
    /// the machine.
    /// </summary>
    private void RunUntil(Func<bool> isReached)
    {
        for (var end = World.BattleTime + 15; !isReached(); battle.Run())
            Assert.True(World.BattleTime < end, "The commandant did not get there.");
    }
}
