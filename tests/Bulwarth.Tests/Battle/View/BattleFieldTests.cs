/*
 * Plays battles with their views on a headless host, and checks what a player sees, hears and can
 * tap. The constructor shows a battle that many tests share through host and world; tests that
 * need another castle, wave or configuration build their own, in local variables that hide these
 * fields. A situation is usually made by putting components on entities. Frames must then pass
 * before the views are read, because they follow the world frame by frame. SecondsOf measures
 * things that come and go.
 */
using Tarrowind.Bulwarth.Battle.Model.Components.Booster;
using Tarrowind.Bulwarth.Battle.View.Boosters;
using Tarrowind.Bulwarth.Battle.View.Commandants;
using Tarrowind.Bulwarth.Battle.View.Components;
using Tarrowind.Bulwarth.Battle.View.Defenders;
using Tarrowind.Bulwarth.Battle.View.Enemies;
using Tarrowind.Bulwarth.Battle.View.Loot;
using Tarrowind.Bulwarth.Battle.View.Signs;

namespace Tarrowind.Bulwarth.Tests.Battle.View;

public class BattleFieldTests
{
    /// <summary>
    /// Shared by all tests and by the extra hosts they build, because xUnit creates a new instance
    /// of the class for each test.
    /// </summary>
    private static readonly Library library = new(Library.Folder, DeviceScreen.SmallestStep);

    private readonly HeadlessHost host = new(library);
    private readonly BattleWorld world;

    /// <summary>Begins a wave without tasks, as a list of tasks would open first.</summary>
    public BattleFieldTests()
    {
        var battle = new BattleSession(new WorldManagers(TestConfiguration.Load()) { Battles = { Level = 12, CastleWave = 12 } });
        host.Show(new Game(new BattleScene(battle)));
        world = battle.World;
    }

    [Fact]
    public void A_tap_queues_a_building_and_one_on_its_number_takes_it_out_again()
    {
        // Queues two buildings and cancels the second, as the first leaves the queue by itself when the commandant arrives.
        var armory = world.Only<Armory>();
        var guild = world.Only<Guild>();
        host.Run(5);
        host.Tap(world.Get<BuildingView>(armory).controller);
        host.Tap(world.Get<BuildingView>(guild).controller);
        // Orders count from 1, so the guild, tapped after the armory, is second, and its number
        // must show the same.
        Assert.Equal(2, world.Get<Queued>(guild).order);

        var number = world.Get<SequenceIndicatorView>(guild).view;
        Assert.Equal(2, number.Order);
        host.Tap(number);
        Assert.False(world.Has<Queued>(guild));
        Assert.False(number.Active);
    }

    [Fact]
    public void Errands_take_as_long_on_a_machine_that_shows_few_frames()
    {
        // At 10 frames a second one step lasts 0.1 seconds, so the tolerance is two such steps.
        Assert.InRange(SecondsToServe(framesPerSecond: 10), SecondsToServe(60) - 0.2, SecondsToServe(60) + 0.2);

        static double SecondsToServe(int framesPerSecond)
        {
            // Uses the quiet battle, in which no enemy or breaking tower can disturb the errand,
            // and measures battle time rather than the time the test takes.
            var battle = new TestBattle();
            var world = battle.World;
            var host = new HeadlessHost(library);
            host.Show(new BattleScene(battle));
            var archer = battle.AddDefender(201);
            world.Set(archer, new RequiresAmmo { type = InventoryItemType.Arrows });
            host.Run(5);
            var begun = world.BattleTime;
            // Queues the whole errand at once, ending at the archer's platform, so that the
            // measured time contains no pauses between taps.
            foreach (var place in (long[])[103, 104, 201])
                world.AddToSequencing(battle.Place(place), battle.Commandant);
            while (world.Has<RequiresAmmo>(archer))
            {
                host.Stage.Frame(1f / framesPerSecond);
                host.Stage.EndFrame();
            }

            return world.BattleTime - begun;
        }
    }

    [Fact]
    public void An_errand_for_arrows_is_called_needless_only_while_all_archers_have_plenty()
    {
        Filter platforms = world.Filter<BattlePlatform>().Without<SpecialPlatform>();
        world.SpawnUnitOn(platforms.First);
        host.Run(2);
        var archer = world.Only<WallUnit>();
        // Sets the type by hand, so that the test does not depend on which kind of defender was
        // spawned.
        world.Get<UnitType>(archer).type = WallUnitType.Archer;
        // The guild goes first to keep the commandant occupied; the armory then waits in the
        // queue, where it can still be called off.
        host.Tap(world.Get<BuildingView>(world.Only<Guild>()).controller);
        host.Tap(world.Get<BuildingView>(world.Only<Armory>()).controller);
        var callOff = host.Stage.Root.All<TutorialController>().Single().Panels["BattlePanel"].Actions["CancelArmory"];

        // With 100 seconds of his action left the archer has plenty, and calling off the armory is
        // offered. With 30 left it no longer is. The remaining time is on a separate timer entity,
        // reached through PerformsAction.
        world.StartAction(archer, 100);
        Assert.NotNull(callOff.Find());
        world.Get<Timer>(world.Get<PerformsAction>(archer).timerEntity).timeLeft = 30;
        Assert.Null(callOff.Find());
    }

    [Theory]
    [InlineData(0.7f, "-30", "-100")]
    [InlineData(0.45f, "-55", "-100")]
    public void The_sign_of_an_impatient_defender_tells_how_much_damage_is_lost(float whenYellow, string yellow, string red)
    {
        // The configured value is the share of damage that remains when the request is yellow: 0.7
        // leaves a loss of 30 percent, 0.45 one of 55. In red all damage is lost in both cases.
        var config = TestConfiguration.Load((main, _, _) => main["data"]["unit_common"]["mid_end_attack_mp"] = whenYellow);
        var battle = new BattleSession(new WorldManagers(config) { Battles = { Level = 12, CastleWave = 12 } });
        var world = battle.World;
        var host = new HeadlessHost(library);
        host.Show(new BattleScene(battle));
        Filter platforms = world.Filter<BattlePlatform>();
        world.SpawnUnitOn(platforms.First);
        host.Run(0.5f);
        var defender = world.Only<WallUnit>();
        world.Add<RequiresFirstAid>(defender);
        world.Add<UpdateTiming>(defender);

        List<string> told = [];
        // Stops after 3000 frames, about 50 seconds, or when the defender is gone, so a sign that
        // never appears fails the comparison below instead of hanging the test.
        for (var frames = 0; frames < 3000 && defender.IsAlive; frames++)
        {
            host.NextFrame();
            // Notes each text only when it first appears, so the final comparison also checks that
            // yellow comes before red.
            if (new[] { yellow, red }.FirstOrDefault(text => host.Shows(text)) is { } text && !told.Contains(text))
                told.Add(text);
        }

        Assert.Equal([yellow, red], told);
    }

    [Fact]
    public void A_shot_that_comes_too_late_does_not_hurt_the_fallen()
    {
        Filter platforms = world.Filter<BattlePlatform>().Without<SpecialPlatform>();
        Filter shots = world.Filter<Shot>();
        world.SpawnUnitOn(platforms.First);
        for (var frames = 0; frames < 3000 && shots.IsEmpty; frames++)
            host.NextFrame();

        var shot = shots.First;
        var target = world.Get<Shot>(shot).target;
        // Kills the target while the shot is still in the air; the loop then waits until the shot
        // has come to its end.
        world.Get<Health>(target).currentAmount = 0;
        while (shot.IsAlive)
            host.NextFrame();

        Assert.True(world.Has<Dead>(target));
        // GotDamage would show that the late shot had still hit the dead enemy.
        Assert.False(world.Has<GotDamage>(target));
    }

    [Fact]
    public void The_numbers_of_the_errands_go_when_the_battle_is_decided()
    {
        var guild = world.Only<Guild>();
        host.Run(5);
        host.Tap(world.Get<BuildingView>(guild).controller);
        var number = world.Get<SequenceIndicatorView>(guild).view;
        Assert.True(number.Active);

        world.AddToAll<Defeated>(world.Filter<Enemy>());
        host.Run(0.1f);

        // The guild stays queued, so the number must go because the battle is decided, not because
        // the queue was emptied.
        Assert.Equal((true, false), (world.Has<Queued>(guild), number.Active));
    }

    [Fact]
    public void A_hurricane_blows_on_after_a_pause()
    {
        // The hurricane is already in the scene before it is launched, but inactive, so the search
        // has to include inactive nodes.
        var hurricane = host.Stage.Root.All<Hurricane>(inactiveToo: true).Single();
        world.Add<LaunchHurricane>(world.Only<Wall>());
        host.Run(0.5f);
        host.PressKey(Key.Escape);
        // The pause is longer than the hurricane blows: it ends within the 3 seconds that follow
        // the pause. If its time ran on during the pause, it would be gone by now.
        host.Run(5);
        Assert.True(hurricane.Active);

        host.PressKey(Key.Escape);
        host.Run(3);
        Assert.False(hurricane.Active);
    }

    [Fact]
    public void Fires_and_hammers_fall_silent_in_a_pause()
    {
        Filter whole = world.FreePlatforms();
        world.Add<Fire>(whole.First);
        var ruin = whole.First;
        world.Add<Destroying>(ruin);
        world.Add<Heal>(ruin);
        host.Run(0.5f);
        Assert.Equal(2, Heard());

        host.PressKey(Key.Escape);
        host.Run(0.5f);
        Assert.Equal(0, Heard());

        host.PressKey(Key.Escape);
        host.Run(0.5f);
        Assert.Equal(2, Heard());

        // Counts the noises that are switched on, which here are one for the fire and one for the
        // repair.
        int Heard() => host.Stage.Root.All<Noise>().Count(static noise => noise.Enabled);
    }

    [Fact]
    public void What_a_tower_asks_for_can_be_tapped_as_well_as_the_tower()
    {
        Filter platforms = world.Filter<BattlePlatform>().Without<SpecialPlatform>();
        var ruin = platforms.First;
        world.Add<Destroying>(ruin);
        host.Run(0.5f);

        // Taps the sign itself rather than the tower, after half a second in which the sign could
        // appear.
        host.Tap(world.Get<TowerView>(ruin).signs.Repair);

        Assert.True(world.Has<Queued>(ruin));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_tap_on_a_free_tower_sends_the_one_who_waits_and_he_runs_at_once(bool isSelectedFirst)
    {
        var barracks = world.Get<BuildingView>(world.Only<Barracks>()).controller;
        host.Tap(barracks);
        host.Run(5);
        // The barracks do not light up while a defender is waiting to be sent.
        Assert.False(barracks.Highlight);
        Filter platforms = world.Filter<BattlePlatform>();
        var defender = world.Only<WallUnit>();

        // While someone waits, a tap on the barracks selects him. Without it nobody is selected,
        // yet the tap on the tower below must send him all the same.
        if (isSelectedFirst)
            host.Tap(barracks);
        Assert.Equal(isSelectedFirst, world.Has<Selected>(defender));
        host.Tap(world.Get<TowerView>(platforms.First).controller);
        Assert.True(world.Has<AssignedToPlatform>(defender));
        // Only a tenth of a second passes, so a delay before he starts to run would fail the test.
        host.Run(0.1f);
        Assert.Equal("run", world.Get<WallUnitView>(defender).controller.Figure.Track?.Name);
    }

    [Fact]
    public void Barracks_light_up_and_a_hospital_hops_while_they_are_idle()
    {
        var barracks = world.Get<BuildingView>(world.Only<Barracks>()).controller;
        var hospital = world.Get<BuildingView>(world.Only<Hospital>()).controller;
        // The hop changes the scale of the picture's parent, so the picture is looked up here only
        // to reach that node.
        var house = hospital.All<Picture>().Single(static picture => picture.Sprite == Sprites.Battle.Buildings.Hospital);
        // Each measurement plays ten more seconds, so the hospital is watched after the barracks
        // and not at the same time.
        Assert.InRange(SecondsOf(() => barracks.Highlight), 3, 7);
        Assert.InRange(SecondsOf(() => house.Parent!.Scale != Vector2.One), 1, 4);

        host.Tap(barracks);
        // Covers the training as well as the time in which the finished defender waits: in neither
        // are the barracks idle.
        Assert.Equal(0, SecondsOf(() => barracks.Highlight));
    }

    [Fact]
    public void A_defender_cheers_now_and_then_until_he_is_sent_to_a_tower()
    {
        host.Tap(world.Get<BuildingView>(world.Only<Barracks>()).controller);
        host.Run(5);
        var figure = host.Stage.Root.All<WallUnitController>().Single().Figure;
        Assert.InRange(SecondsOf(IsCheering), 2, 5);

        Filter platforms = world.Filter<BattlePlatform>();
        host.Tap(world.Get<TowerView>(platforms.First).controller);
        // The ten seconds begin right after the tap, so he must not cheer on his way or on the
        // tower.
        Assert.Equal(0, SecondsOf(IsCheering));

        bool IsCheering() => figure.Track?.Name == "cheer";
    }

    [Fact]
    public void The_commandant_says_for_two_seconds_what_a_defender_needs_that_he_has_not_brought()
    {
        Filter platforms = world.Filter<BattlePlatform>().Without<SpecialPlatform>();
        var tower = platforms.First;
        world.SpawnUnitOn(tower);
        host.Run(0.2f);
        // Makes the defender ask for arrows while the commandant's hands are empty, so the tap on
        // the tower cannot serve him.
        world.Set(world.Only<WallUnit>(), new RequiresAmmo { type = InventoryItemType.Arrows });
        host.Tap(world.Get<TowerView>(tower).controller);

        var armory = world.Get<BuildingView>(world.Only<Armory>()).controller;
        // The armory's highlight and the text must show together, for 2 of the 10 seconds played.
        Assert.Equal(2, SecondsOf(() => armory.Highlight && host.Shows(Texts.NeedItemHint(Texts.NeedItemArrows))), 0.1f);
    }

    [Fact]
    public void The_commandant_says_for_two_seconds_that_he_has_no_hand_free_for_an_item()
    {
        var hands = world.Get<Inventory>(world.Only<Commandant>());
        // Two items fill both hands, so there is no room for what the armory gives.
        world.AddItem<WaterItem>(hands);
        world.AddItem<WaterItem>(hands);
        host.Tap(world.Get<BuildingView>(world.Only<Armory>()).controller);

        var commandant = host.Stage.Root.All<CommandantController>().Single();
        Assert.Equal(2, SecondsOf(() => commandant.FullHands), 0.1f);
    }

    [Fact]
    public void A_double_click_where_the_number_appears_gives_the_order_only()
    {
        var guild = world.Only<Guild>();
        host.Run(5);
        var number = world.Get<SequenceIndicatorView>(guild).view;
        // The growing count makes these presses one multiple click and not separate taps. The
        // first lands on the guild and brings up the number at that spot; the second and third
        // land on the number and must not call the errand off.
        for (var click = 1; click <= 3; click++)
        {
            var place = number.ToScreen(new Vector2(5, -5));
            host.Stage.Input.Press(0, place, click);
            host.NextFrame();
            host.Stage.Input.Release(0, place);
            host.NextFrame();
        }

        Assert.True(world.Has<Queued>(guild));
    }

    /// <summary>
    /// Taps each queue number twice, as two single clicks. The second must not queue that place again, or any other.
    /// </summary>
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public void A_double_tap_on_a_number_calls_the_errand_off_and_does_not_order_it_anew(int castle)
    {
        var battle = new TestBattle(castle: castle);
        var world = battle.World;
        var host = new HeadlessHost(library);
        host.Show(new BattleScene(battle));
        Filter towers = world.Filter<BattlePlatform>().Without<Deferred>(), numbers = world.Filter<SequenceIndicatorView>();
        // Gives the commandant a reason to visit each tower: those with an even id are broken, and
        // those with an odd id hold a defender who needs first aid.
        foreach (var tower in towers)
            if (world.Get<BattlePlatform>(tower).platformId % 2 == 0)
                world.Add<Destroying>(tower);
            else
                world.Set(battle.AddDefender(world.Get<BattlePlatform>(tower).platformId), new RequiresFirstAid());
        host.Run(2);
        List<Entity> places = [];
        foreach (var place in numbers)
            if (world.Has<Building>(place) || world.Has<BattlePlatform>(place))
                places.Add(place);
        // The places are queued in list order, so places[0] is the one he sets out for.
        foreach (var place in places)
            world.AddToSequencing(place, battle.Commandant);
        host.Run(0.5f);

        // Skips the first place: the commandant has already set out for it.
        foreach (var place in places.Skip(1).Reverse())
        {
            // Reads the position once, before the first tap, so the second tap hits the same spot
            // although the number has gone by then. Going backwards leaves the numbers of the
            // places still to come unchanged.
            var at = world.Get<SequenceIndicatorView>(place).view.ToScreen(Vector2.Zero);
            for (var tap = 0; tap < 2; tap++)
            {
                host.Stage.Input.Press(1, at);
                host.NextFrame();
                host.Stage.Input.Release(1, at);
                host.NextFrame();
            }
        }

        // Makes sure that the castle offers enough places for the test to mean something.
        Assert.True(places.Count > 8);
        Assert.Equal([places[0]], places.Where(world.Has<Queued>));
    }

    [Fact]
    public void A_request_shows_its_time_in_three_colours_each_from_a_full_bar_on()
    {
        Filter platforms = world.Filter<BattlePlatform>();
        world.SpawnUnitOn(platforms.First);
        host.Run(0.5f);
        var defender = world.Only<WallUnit>();
        world.Add<RequiresFirstAid>(defender);
        world.Add<UpdateTiming>(defender);
        host.NextFrame();

        var bar = world.Get<WallUnitView>(defender).controller.UsingItem.All<LightIndicatorController>().Single();
        List<Patience> seen = [];
        while (world.IsBusy(defender) && seen.Count < 3000)
        {
            // Combines the colour with the length that the bar itself reports, as it is in this
            // frame.
            seen.Add(bar.Patience with { Part = bar.Part });
            host.NextFrame();
        }

        // GroupBy keeps the order in which the colours first appear, so the keys also show their
        // sequence.
        var bands = seen.GroupBy(static look => look.Color).ToList();
        Assert.Equal([PatienceColor.Green, PatienceColor.Yellow, PatienceColor.Red], bands.Select(static band => band.Key));
        // Each colour must start nearly full and end nearly empty. The margin of 0.05 allows for
        // the frames between two looks.
        Assert.All(bands, static band => Assert.InRange(band.First().Part, 0.95f, 1));
        Assert.All(bands, static band => Assert.InRange(band.Last().Part, 0, 0.05f));
    }

    [Fact]
    public void Water_from_the_second_hand_flies_into_the_fire_though_the_commandant_has_left_for_his_next_errand()
    {
        Filter platforms = world.Filter<BattlePlatform>().Without<SpecialPlatform>();
        var tower = platforms.First;
        var hands = world.Get<Inventory>(world.Only<Commandant>());
        // The arrows take the first hand, so the water is in the second, slots[1], which the loop
        // below watches.
        world.AddItem<ArrowsItem>(hands);
        world.AddItem<WaterItem>(hands);
        world.Add<Fire>(tower);
        world.Add<Clicked>(tower);
        host.Run(0.1f);
        // Orders the next errand while he is still on his way to the fire, so he leaves as soon as
        // he has thrown the water.
        world.Add<Clicked>(world.Only<Guild>());
        for (var frames = 0; frames < 600 && world.Has<Item>(hands.slots[1]); frames++)
            host.NextFrame();

        Assert.False(world.Has<Fire>(tower));
        Assert.False(world.Has<StandOnPlatform>(world.Only<Commandant>()));
        var water = host.Stage.Root.All<Tosses>().Single().Children.Single(static toss => toss.Active);
        // The water must fly near the burning tower, although the commandant who threw it is no
        // longer there.
        Assert.True(Vector2.Distance(water.Position, world.Get<TowerView>(tower).controller.Position) < 30);

        // The fire has already left the world, but its quenching is still shown partway and must
        // finish within a second, without the Fire component.
        Assert.InRange(world.Get<TowerView>(tower).signs.Quenching.Part, 0.1f, 0.9f);
        host.Run(1);
        Assert.Equal(0, world.Get<TowerView>(tower).signs.Quenching.Part);
    }

    [Fact]
    public void Boosters_glow_only_on_defenders_who_aim_and_on_buildings_at_work()
    {
        var battle = new BattleSession(
            new WorldManagers(TestConfiguration.Load()) { Battles = { Level = 9, CastleWave = 9 } },
            BoosterType.SuperDamage, BoosterType.SuperProduction);
        var world = battle.World;
        var host = new HeadlessHost(library);
        var scene = host.Show(new BattleScene(battle));
        host.Run(0.1f);
        // Closes the screen that opens at the start of the wave, if there is one, as it would hold
        // up the battle.
        scene.All<BattleScreenSystem>().Single().Current?.Hide();
        var barracks = world.Get<BuildingView>(world.Only<Barracks>()).controller;
        // Having the booster is not enough: the barracks glow only while they train someone.
        Assert.False(barracks.ActiveBooster);

        world.Add<Clicked>(world.Only<Barracks>());
        host.Run(0.2f);
        Assert.True(barracks.ActiveBooster);

        host.Run(8);
        var defender = scene.All<WallUnitController>().Single();
        // By now the training is over and the defender waits in the yard, so neither of the two
        // glows.
        Assert.False(barracks.ActiveBooster);
        Assert.False(defender.AttackBooster);

        world.SendToPlatform(defender.ViewEntity, world.FindPlatform(world.Filter<BattlePlatform>(), 201));
        // Gives him time to reach platform 201 and to aim at an enemy.
        host.Run(8);
        Assert.True(defender.AttackBooster);
    }

    [Fact]
    public void Enemies_are_seen_where_they_are_and_lie_with_their_gold_where_they_fell()
    {
        // Makes every kill drop gold, so the victim below is sure to leave some.
        var config = TestConfiguration.Load((main, _, _) => main["data"]["gold_for_kill"]["probability"] = 1);
        var battle = new BattleSession(new Journey(16, config).Player);
        var world = battle.World;
        var host = new HeadlessHost(library);
        var scene = host.Show(new BattleScene(battle));
        // Keeps the wall standing for the 30 seconds in which enemies gather at it.
        world.Get<Health>(world.Only<Wall>()).currentAmount = float.MaxValue;
        host.Run(30);

        var crowd = scene.All<EnemyUnitController>().ToList();
        // Enemies that have arrived and can attack are included, so positions are compared at the
        // wall as well as on the way.
        Assert.True(crowd.Count(enemy => world.Has<CanAttack>(enemy.ViewEntity)) >= 3);
        Assert.All(crowd, enemy => Assert.Equal(PlaceOf(enemy), enemy.Position));

        // Picks one who is still walking, as only he could slide on after his death.
        var victim = crowd.First(enemy => world.Has<MovesToPosition>(enemy.ViewEntity));
        var place = victim.Position;
        world.Get<Health>(victim.ViewEntity).currentAmount = 0;
        host.Run(0.5f);
        Assert.Equal(place, victim.Position);
        // Single also checks that there is just one piece of loot, that of the victim.
        Assert.InRange(Vector2.Distance(place, scene.All<LootController>().Single().Position), 0, 1);

        Vector2 PlaceOf(EnemyUnitController enemy)
        {
            // The view is flat, so only X and Y of the model's position matter.
            var position = world.Get<Position>(enemy.ViewEntity).position;
            return new Vector2(position.X, position.Y);
        }
    }

    [Fact]
    public void Giants_at_the_wall_do_not_stand_in_each_other_and_only_the_hurt_have_a_bar()
    {
        var battle = new BattleSession(new Journey(60, TestConfiguration.Load()).Player);
        var world = battle.World;
        var host = new HeadlessHost(library);
        var scene = host.Show(new BattleScene(battle));
        world.Get<Health>(world.Only<Wall>()).currentAmount = float.MaxValue;
        // Waits until the three giants of this wave are on the field; the strengthened wall keeps
        // the battle from ending before.
        host.Run(95);

        var giants = scene.All<EnemyUnitController>().Where(enemy => world.Has<Boss>(enemy.ViewEntity)).ToList();
        Assert.Equal(3, giants.Count);
        // Compares each giant with the others: none may stand less than 60 from another.
        Assert.All(giants, giant =>
            Assert.DoesNotContain(giants, other => other != giant && Vector2.Distance(other.Position, giant.Position) < 60));

        // Halving the health of one giant must give him a bar in the next frame, while the two
        // unhurt ones have none.
        world.Get<Health>(giants[0].ViewEntity).currentAmount /= 2;
        host.NextFrame();
        Assert.Equal([giants[0]], giants.Where(static giant => giant.All<ThinBar>().Any()));
    }

    [Fact]
    public void The_obelisk_says_that_it_needs_first_aid_when_the_commandant_has_none()
    {
        var battle = new BattleSession(new WorldManagers(TestConfiguration.Load())
        {
            Battles = { Castle = 3, Level = 45, CastleWave = 5 },
        });
        var host = new HeadlessHost(library);
        var scene = host.Show(new BattleScene(battle));
        scene.All<BattleScreenSystem>().Single().Current?.Hide();
        host.Run(0.2f);
        Filter obelisks = battle.World.Filter<Obelisk>();
        var view = battle.World.Get<BuildingView>(obelisks.First);
        Assert.False(IsSaid());

        host.Tap(view.controller);
        host.Run(0.1f);
        Assert.True(IsSaid());

        // Looks only among the signs of the obelisk, as the same picture can also appear elsewhere
        // in the scene.
        bool IsSaid() => scene.All<Picture>()
            .Any(picture => picture.IsWithin(view.signs) && picture.Sprite == Sprites.Battle.Items.FirstAid);
    }

    [Fact]
    public void Enemies_come_from_beyond_the_edge_of_a_wide_window()
    {
        var host = new HeadlessHost(library, size: (1780, 750));
        // Draws a first picture, from which the stage learns the window's shape.
        host.Picture().Dispose();
        var field = host.Show(Scenes.Battle(wave: 1, seed: 1)).All<BattleField>().Single();
        while (!field.All<EnemyUnitController>().Any())
            host.NextFrame();

        // Checks the enemies in the first frame in which there are any, before they can walk into
        // view. They come from the left, so they must be left of the visible edge.
        Assert.All(field.All<EnemyUnitController>(), enemy => Assert.True(enemy.Position.X < field.Visible.X));
    }

    [Fact]
    public void Numbers_of_hits_at_one_place_do_not_run_together()
    {
        var numbers = host.Show(new DamageNumbers());
        // Shows three numbers at the same point in the same frame, the case in which they would
        // overlap most.
        for (var i = 0; i < 3; i++)
            numbers.Show(new Vector2(100, 100), damage: 10 + i, isCritical: false);
        host.Run(0.25f);

        var heights = numbers.Children.Select(number => number.Position.Y).Order().ToArray();
        Assert.Equal(3, heights.Length);
        // Pairs each height with the next higher one, so three numbers give two gaps, both of
        // which must exceed 8.
        Assert.All(heights.Zip(heights.Skip(1)), static pair => Assert.True(pair.Second - pair.First > 8, $"{pair}"));
    }

    [Fact]
    public void When_the_wall_falls_defenders_die_on_their_way_and_in_the_yard_too()
    {
        Filter platforms = world.Filter<BattlePlatform>(), defenders = world.Filter<WallUnit>();
        for (var i = 0; i < 2; i++)
        {
            // The order to spawn is a component on the barracks, of which they can hold only one,
            // so frames must pass before the second is set. The two defenders start 50 apart, at
            // 120 and 170.
            world.Set(world.Only<Barracks>(), new SpawnWallUnit { spawnPosition = new Vector3(560, 120 + i * 50, 0) });
            host.Run(0.1f);
        }

        // Sends only the first; the second stays in the yard, so both situations in the test's
        // name are covered.
        world.SendToPlatform(defenders.First, platforms.First);
        host.Run(0.5f);
        world.Get<Health>(world.Only<Wall>()).currentAmount = 0;
        host.Run(0.1f);

        var defendersSeen = host.Stage.Root.All<WallUnitController>();
        Assert.Equal(["death", "death"], defendersSeen.Select(static view => view.Figure.Track?.Name));
    }

    [Fact]
    public void Nobody_asks_for_anything_on_a_tower_that_breaks()
    {
        Filter platforms = world.Filter<BattlePlatform>().Without<SpecialPlatform>(), defenders = world.Filter<WallUnitView>();
        var tower = platforms.First;
        world.SpawnUnitOn(tower);
        host.Run(0.2f);
        world.Set(defenders.First, new RequiresAmmo { type = InventoryItemType.Arrows });
        world.Add<UpdateTiming>(defenders.First);
        host.Run(0.2f);
        var wish = world.Get<WallUnitView>(defenders.First).controller.UsingItem;
        // Shows that the wish was visible before, without which its absence at the end would prove
        // nothing.
        Assert.True(wish.Active);

        world.Add<Destroying>(tower);
        host.Run(0.2f);

        Assert.False(wish.Active);
    }

    [Fact]
    public void A_frame_of_a_field_in_trouble_leaves_nothing_to_the_garbage_collector()
    {
        Filter platforms = world.Filter<BattlePlatform>();
        world.Add<Fire>(platforms.First);
        // Lets the fire's views and sounds be created first, so that only a frame of the steady
        // state is measured.
        host.Run(3);

        Assert.Equal(0, Heap.LeftBy(host.NextFrame));
    }

    /// <summary>Plays ten seconds, and returns for how many of them the condition held.</summary>
    private float SecondsOf(Func<bool> condition)
    {
        // Looks once after each of 600 frames, at 60 a second: 120 hits make 2 seconds. The hits
        // need not be in a row, so several short spells add up.
        var frames = 0;
        for (var frame = 0; frame < 10 * 60; frame++)
        {
            host.NextFrame();
            frames += condition() ? 1 : 0;
        }

        return frames / 60f;
    }
}
