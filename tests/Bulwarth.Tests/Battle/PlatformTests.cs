/*
 * Checks how platforms receive defenders, call for the commandant, burn, break and get repaired.
 * Tests put fire, damage or people on platforms by adding components, tap entities, run the battle
 * and read the marks left in the world. Recruit gives a free defender who stands at the barracks,
 * and Break starts the destruction of a tower. Platforms are addressed by their ids, 201 to 206.
 */
namespace Tarrowind.Bulwarth.Tests.Battle;

public sealed class PlatformTests
{
    [Fact]
    public void The_defender_who_was_tapped_last_goes_to_the_platform_that_is_tapped()
    {
        var battle = new TestBattle();
        // Both recruits are free. Tapping one after the other moves the selection to the second,
        // so only he may walk to the platform.
        var other = Recruit(battle);
        var defender = Recruit(battle);
        battle.Tap(other);
        battle.Run();
        battle.Tap(defender);
        battle.Run();
        Assert.True(battle.World.Has<Marked>(battle.Place(201)));

        battle.Tap(battle.Place(201));
        // The flag shows soon after the tap, while he is still walking; the 6 seconds that follow
        // cover the way.
        battle.Run(0.1f);
        Assert.True(battle.World.Has<Flagged>(battle.Place(201)));
        battle.Run(6);

        var middle = battle.World.Get<BattlePlatform>(battle.Place(201)).unitPosition;
        // A defender stops 20 to the left of the platform's unitPosition, give or take 4.
        Assert.Equal(middle.X - 20, battle.World.Get<Position>(defender).position.X, 4f);
        Assert.True(battle.World.Has<CanAttack>(defender));
        Assert.False(battle.World.Has<Selected>(defender));
        Assert.False(battle.World.Has<AssignedToPlatform>(other));
    }

    [Fact]
    public void Only_a_platform_that_is_built_whole_and_empty_is_marked_for_a_defender_and_takes_him()
    {
        var battle = new TestBattle();
        var defender = Recruit(battle);
        // Each of the first four platforms gets one obstacle: fire, breaking, somebody standing
        // there, or not being built. Only 205 and 206 stay fit.
        battle.World.Add<Fire>(battle.Place(201));
        Break(battle, 202);
        battle.AddDefender(203);
        battle.World.Add<Deferred>(battle.Place(204));
        battle.Tap(defender);
        battle.Run();
        long[] platforms = [201, 202, 203, 204, 205, 206];
        Assert.Equal([205, 206], platforms.Where(platform => battle.World.Has<Marked>(battle.Place(platform))));

        // Taps the four unfit platforms while the defender is still selected; none of them may
        // take him.
        foreach (var platform in platforms[..4])
            battle.Tap(battle.Place(platform));
        battle.Run();
        Assert.False(battle.World.Has<AssignedToPlatform>(defender));
    }

    [Fact]
    public void A_tap_queues_a_platform_only_while_somebody_there_needs_the_commandant()
    {
        var battle = new TestBattle();
        var defender = battle.AddDefender(201);
        battle.Tap(battle.Place(201));
        battle.Run();
        Assert.False(battle.World.Has<Queued>(battle.Place(201)));

        // The same tap now queues the platform, since the defender there has an open request.
        battle.World.Add<RequiresAmmo>(defender);
        battle.Tap(battle.Place(201));
        battle.Run();
        Assert.True(battle.World.Has<Queued>(battle.Place(201)));
    }

    [Fact]
    public void Who_stands_on_a_breaking_tower_moves_on_or_goes_home_and_who_is_hurt_there_dies()
    {
        var battle = new TestBattle();
        // He moves from 201 to 204 and keeps his place in the battle with green patience, and 201
        // is released. When 204 breaks too, he goes home instead of moving again, and his request
        // is dropped.
        var mover = battle.AddDefender(201);
        battle.World.Set(mover, new RequiresAmmo { type = InventoryItemType.Arrows });
        Break(battle, 201);
        battle.Run(1.1f);
        Assert.Equal(204, battle.World.Get<AssignedToPlatform>(mover).platformId);
        Assert.Equal(PatienceColor.Green, battle.World.PatienceOf(mover).Color);
        Assert.False(battle.World.Has<HasAssignedUnit>(battle.Place(201)));
        Break(battle, 204);
        battle.Run();
        Assert.True(battle.World.Has<ComingBack>(mover));
        Assert.False(battle.World.HasOpenRequest(mover));

        battle = new TestBattle();
        // The first four platforms are occupied and the last two break, so nobody can move on. The
        // healthy defender goes home, while the wounded one is still alive after 1.1 seconds and
        // dead by 1.6.
        foreach (var platform in new long[] { 201, 202, 203, 204 })
            battle.AddDefender(platform);
        var homeless = battle.AddDefender(205);
        var hurt = battle.AddDefender(206);
        battle.World.Add<RequiresFirstAid>(hurt);
        Break(battle, 205);
        Break(battle, 206);
        battle.Run(1.1f);
        Assert.True(battle.World.Has<ComingBack>(homeless));
        Assert.True(hurt.IsAlive);
        battle.Run(0.5f);
        Assert.False(hurt.IsAlive);
    }

    [Fact]
    public void The_commandant_repairs_a_broken_tower_from_inside()
    {
        var battle = new TestBattle();
        Break(battle, 201);
        var commandant = battle.Commandant;
        // Puts the commandant at the tower directly, without a tap or a walk. He is invisible
        // while he works inside.
        battle.World.Set(commandant, new Placement { placeId = 201 });
        battle.Run(0.1f);
        Assert.True(battle.World.Has<Invisible>(commandant));

        var data = battle.Config.data.tower;
        // The repair takes the tower's health divided by the health restored per second at the
        // first level; 0.2 seconds are added as a margin.
        battle.Run(data.health / data.hps[0].values[0] + 0.2f);

        Assert.False(battle.World.Has<Destroying>(battle.Place(201)));
        Assert.False(battle.World.Has<Invisible>(commandant));
    }

    /// <param name="sentAfter">
    /// Seconds from the first trembling until the player taps the armory; null for never. At 1, the commandant is just leaving.
    /// </param>
    [Theory]
    [InlineData(null)]
    [InlineData(0f)]
    [InlineData(1f)]
    public void The_commandant_goes_home_from_a_trembling_tower_unless_he_is_sent_elsewhere(float? sentAfter)
    {
        // Lets towers break from the first wave. With all other platforms deferred, 201 is the
        // only one that can tremble.
        var battle = new TestBattle(change: (main, _) => main["data"]["wall"]["unlock_destroy_level"] = 1);
        foreach (var platform in new long[] { 202, 203, 204, 205, 206 })
            battle.World.Add<Deferred>(battle.Place(platform));
        // Both components are needed to have the commandant at the tower: Placement names his
        // place, StandOnPlatform the platform under him.
        battle.World.Set(battle.Commandant, new Placement { placeId = 201 });
        battle.World.Set(battle.Commandant, new StandOnPlatform { platformId = 201 });
        while (!battle.World.Has<PreparesDestroy>(battle.Place(201)))
            battle.Run();

        if (sentAfter is { } seconds)
        {
            battle.World.PlayFollowUps(seconds);
            battle.Tap(battle.Place((long)BuildingType.Armory));
        }

        battle.Run(10);

        // A placeId of 0 means that he is at home and not at any building or platform.
        Assert.Equal(
            sentAfter == null ? 0 : (long)BuildingType.Armory, battle.World.Get<Placement>(battle.Commandant).placeId);
    }

    [Fact]
    public void Towers_break_one_at_a_time_and_never_those_made_for_one_kind()
    {
        var battle = new TestBattle(change: (main, _) => main["data"]["wall"]["unlock_destroy_level"] = 1);
        var wall = battle.Config.data.wall;
        for (var i = 0; i < 30; i++)
        {
            // The second argument is the frame rate. The run lasts longer than the latest start of
            // a breakdown, so a tower must be breaking by the end, and a second one would make the
            // count wrong.
            battle.Run(wall.maxFireStart + 0.5f, 10);
            Filter broken = battle.World.Filter<Destroying>();
            Assert.Equal(1, broken.Count);
            var tower = broken.First;
            Assert.False(battle.World.Has<SpecialPlatform>(tower));
            // Restores the tower by hand, with its warning and its running action, so that the
            // next round starts with none broken.
            battle.World.Del<PreparesDestroy>(tower);
            battle.World.Del<PerformsAction>(tower);
            battle.World.Del<Destroying>(tower);
        }
    }

    [Fact]
    public void Nobody_survives_a_burning_platform()
    {
        var battle = new TestBattle();
        var defender = battle.AddDefender(201);
        battle.World.Add<Fire>(battle.Place(201));
        // A single step is enough: the fire kills at once, without a wait for help.
        battle.Run();
        Assert.False(defender.IsAlive);
    }

    [Fact]
    public void A_burning_tower_hops_only_when_the_commandant_sets_out_for_it()
    {
        var battle = new TestBattle(castle: 2);
        var tower = battle.Place(201);
        battle.World.Add<Fire>(tower);
        // The commandant is sent to the well first, so the tap on the tower comes while he has
        // another errand. A hop right at the tap would be recorded as false.
        battle.Tap(battle.Place((long)BuildingType.Well));
        battle.Run();
        battle.Tap(tower);

        List<bool> hops = [];
        // Steps until the fire is out, and fails after 15 seconds. Each hop is noted with whether
        // the commandant's errand is 201 at that moment; JumpAnim is then removed, so that one hop
        // counts once.
        for (var end = battle.World.BattleTime + 15; battle.World.Has<Fire>(tower); battle.Run())
        {
            Assert.True(battle.World.BattleTime < end, "The tower still burns.");
            if (battle.World.Has<JumpAnim>(tower))
                hops.Add(battle.World.TryGet<SuppliesItem>(battle.Commandant, out var errand) && errand.platformId == 201);
            battle.World.Del<JumpAnim>(tower);
        }

        Assert.Equal([true], hops);
    }

    /// <summary>
    /// Adds Destroying without PreparesDestroy, so the tower is past its warning at once.
    /// </summary>
    private static void Break(TestBattle battle, long platform) => battle.World.Add<Destroying>(battle.Place(platform));

    /// <summary>
    /// Places a defender on 201 and detaches him again. Both sides of the assignment have to go:
    /// his AssignedToPlatform and the platform's HasAssignedUnit, or 201 would stay taken. It must
    /// be free when this is called.
    /// </summary>
    private static Entity Recruit(TestBattle battle)
    {
        var defender = battle.AddDefender(201);
        battle.World.Del<AssignedToPlatform>(defender);
        battle.World.Del<HasAssignedUnit>(battle.Place(201));
        battle.World.Set(defender, new Position { position = new Vector3(516, 146, 0) });
        battle.World.Set(defender, new Placement { placeId = (long)BuildingType.Barracks });
        return defender;
    }
}
