/*
 * Walks through the town by taps and checks what opens at which wave, what is paid out and what
 * survives a restart. Most tests begin with Arrive, which sets the player and the city that World,
 * Screens, Look and Building depend on, and then use Tap, which also waits for the screen to
 * settle. Tests that kill the game use a Customer instead, since it can bring the whole town back.
 * The wheel's strip and the artifact cards are also shown alone on a canvas. Expected sums rest on
 * the values in the test configuration.
 */
using Tarrowind.Bulwarth.City.UI.Controllers;
using Tarrowind.Bulwarth.City.UI.Controllers.Fortune;
using Tarrowind.Bulwarth.City.UI.Controllers.Screens;
using Tarrowind.Bulwarth.Configuration.View;
using Tarrowind.Bulwarth.SceneManagment;
using Tarrowind.Bulwarth.World.Ads;
using Tarrowind.Bulwarth.World.Artifact;
using Tarrowind.Bulwarth.World.FortuneWheel;
using Tarrowind.GameCore.Services;
using Tarrowind.GameCore.Ui.Alerts;

namespace Tarrowind.Bulwarth.Tests.City;

/// <summary>Mine, wheel, map, artifacts and announcements, reached from the town by taps.</summary>
public class TownTests
{
    private const int Day = 86400;
    /// <summary>
    /// Long enough for a spin to run out and for the prize to appear. Tests that look in mid-spin
    /// run the host for less.
    /// </summary>
    private const float SpinSeconds = 7.5f;

    /// <summary>
    /// Shared by all tests of the class, while xUnit makes a new host for each case. Don't change
    /// its language here: other tests compare English texts.
    /// </summary>
    private static readonly Library library = new(Library.Folder, DeviceScreen.SmallestStep);

    private readonly HeadlessHost host = new(library);
    private TestPlayer player = null!;
    private CityView city = null!;

    /// <summary>
    /// Looks the world up through the player at each use, so that checks after a restart don't read
    /// a world kept from before it.
    /// </summary>
    private WorldManagers World => player.World;

    private CityScreenSystem Screens => city.Screens;

    /// <summary>
    /// Built anew from the current castle, so once the player has moved, Building looks for the
    /// sprites of the new town.
    /// </summary>
    private TownLook Look => new(World.Battles.Castle);

    /// <summary>
    /// A defeat opens the barracks and the gate one wave early: the barracks at wave 1 instead of
    /// 2, the gate at wave 2. The artifacts and the map are tested on both sides of their waves, 13
    /// and 21. A closed place must answer with a tooltip.
    /// </summary>
    [Theory]
    [InlineData("barracks", 1, 0, null)]
    [InlineData("barracks", 1, 1, ScreenType.Barracks)]
    [InlineData("barracks", 2, 0, ScreenType.Barracks)]
    [InlineData("gate", 2, 0, null)]
    [InlineData("gate", 2, 1, ScreenType.Wall)]
    [InlineData("artifacts", 12, 0, null)]
    [InlineData("artifacts", 13, 0, ScreenType.Artifact)]
    [InlineData("map", 20, 0, null)]
    [InlineData("map", 21, 0, ScreenType.Map)]
    public void Each_place_opens_at_its_wave_and_tells_so_before(string place, int wave, int defeats, ScreenType? opened)
    {
        Arrive(wave, world =>
        {
            // Each case owns the same artifact, so only the wave and the defeats differ.
            Give(world, 8);
            if (defeats > 0)
                world.Analytics.WaveEnded(BattleResult.Lose, wave, 0);
        });

        if (place is "artifacts" or "map")
            Tap(place == "map" ? city.MapButton : city.ArtifactsButton);
        else
            Tap(Building(place == "barracks" ? Look.Barracks : Look.Gate));

        Assert.Equal(opened, Screens.Current?.Type);
        Assert.Equal(opened == null, city.All<Tooltip>().Any());
        // The library is shared, so a problem noted during an earlier test may show up here as
        // well.
        Assert.Empty(library.Problems.Found);
    }

    [Theory]
    [InlineData(3, false, false)]
    [InlineData(4, true, false)]
    [InlineData(5, true, false)]
    [InlineData(6, true, true)]
    public void Mine_and_tent_stand_in_the_town_from_their_wave_on(int wave, bool hasMine, bool hasTent)
    {
        // A free spin is waiting in each case, yet before wave 6 it must not bring the tent into
        // the town.
        Arrive(wave, static world => world.Fortune.State.FreeSpins = 1);

        var seen = city.Town.All<Picture>().Select(static picture => picture.Sprite).ToHashSet();
        Assert.Equal((hasMine, hasTent), (seen.Contains(Look.Mine), seen.Contains(Look.FortuneTent)));
        Assert.Equal((hasMine, hasTent), (city.Town.Mine.IsRunning, city.Town.Fortune.IsRunning));
    }

    [Theory]
    [InlineData(10)]
    [InlineData(9)]
    [InlineData(3)]
    public void The_wheel_stops_with_the_chosen_card_in_its_middle(int outcomes)
    {
        var all = TestConfiguration.Load().collections.outcomes.Take(outcomes).ToArray();
        var strip = new FortuneStrip(all);
        host.Show(new Canvas { Children = [strip] });
        List<float> ticks = [];
        // Notes the turn of the strip at each tick, rounded so that tiny differences don't make
        // two ticks of the same card look distinct.
        strip.Ticked += () => ticks.Add(MathF.Round(strip.Turn));

        // Spins to each card in order, then back again, so that the last card wins twice in a row.
        foreach (var outcome in all.Concat(Enumerable.Reverse(all)))
        {
            var stops = 0;
            ticks.Clear();
            strip.Spin(outcome, () => stops++);
            host.Run(SpinSeconds);

            // The winner is the card whose position is zero, give or take a hundredth. The
            // callback must have come exactly once by then.
            var middle = strip.All<FortuneOutcomeController>().Single(static card => MathF.Abs(card.Position.X) < 0.01f);
            Assert.Equal((outcome, 1), (middle.Outcome, stops));
            // At the end, the strip snaps to the winning card. That must not bring another card under the pointer and tick again.
            Assert.Equal(ticks.Distinct().Order(), ticks);
        }
    }

    [Fact]
    public void A_hasty_spin_is_one_spin_and_pays_the_card_under_the_pointer_when_it_stops()
    {
        Arrive(6, static world => world.Fortune.State.FreeSpins = 2);
        Tap(Building(Look.FortuneTent));
        // Uses host.Tap, which doesn't wait, so that the second tap falls into the spin that has
        // just begun. One of the two free spins must be left.
        host.Tap(Screens.Fortune.FreeSpinButton);
        host.Tap(Screens.Fortune.FreeSpinButton);
        host.Run(3);
        Assert.Equal((1, 0), (World.Fortune.State.FreeSpins, player.Crystals));

        // The remaining 4.5 seconds complete the 7.5 of a spin. The ten crystals are paid when the
        // wheel stops, so the button that takes the prize adds nothing and only makes the wheel
        // ready again.
        host.Run(SpinSeconds - 3);
        Assert.Equal((10, 10), (Screens.Fortune.Strip.UnderPointer.Outcome.reward.crystals, player.Crystals));
        Assert.Contains(Sounds.WheelTick, host.Speaker.Played);
        Assert.Equal(Texts.RewardCrystals("10"), city.All<TakeFortuneRewardController>().Single().RewardDescription.Text);
        host.Tap(Texts.FortuneTake);
        Assert.Equal((10, true), (player.Crystals, Screens.Fortune.IsReady));
    }

    /// <summary>
    /// Owning artifact 1 must not bring the notice: it depends on the artifact that was won, not on
    /// owning any.
    /// </summary>
    [Theory]
    [InlineData(1, false)]
    [InlineData(FortuneManager.FirstArtifactId, true)]
    public void The_wheel_tells_when_the_player_owns_the_artifact_already(int owned, bool isTold)
    {
        // Prepares the player's second spin, which always wins the artifact <c>FirstArtifactId</c>.
        Arrive(13, static world =>
        {
            world.Fortune.State.FreeSpins = 1;
            world.Fortune.State.TotalSpins = 1;
        });
        Give(World, owned);
        Tap(Building(Look.FortuneTent));
        Tap(Screens.Fortune.FreeSpinButton);
        host.Run(SpinSeconds);

        Assert.Equal((true, isTold), (city.All<TakeFortuneRewardController>().Any(), host.Shows(Texts.ArtifactOwned)));
    }

    [Fact]
    public void A_free_spin_that_comes_while_the_wheel_is_open_goes_before_a_paid_one()
    {
        Arrive(6, static world => world.Shopping.AddCrystals(5));
        Tap(Building(Look.FortuneTent));
        // The spin arrives behind the back of the open screen, which has one frame to swap its
        // buttons. Five crystals would pay for a spin, so the paid button disappears because of
        // the free one and not for lack of money.
        World.Fortune.State.FreeSpins++;
        host.NextFrame();

        Assert.Equal((true, false), (Screens.Fortune.FreeSpinButton.Active, Screens.Fortune.CrystalButton.Active));
    }

    [Fact]
    public void Escape_in_mid_spin_shows_the_prize_at_once_and_pays_it_once()
    {
        Arrive(6, static world => world.Shopping.AddCrystals(5));
        Tap(Building(Look.FortuneTent));
        Tap(Screens.Fortune.CrystalButton);

        // The first Escape ends the spin and shows the prize, the second closes the prize and the
        // third the wheel. Running a full spin's time in between would reveal a second payment by
        // the cut-off spin.
        host.PressKey(Key.Escape);
        host.Run(SpinSeconds);
        Assert.Single(city.All<TakeFortuneRewardController>());
        Assert.Equal(World.Fortune.State.CurrentOutcome, Screens.Fortune.Strip.UnderPointer.Outcome);
        host.PressKey(Key.Escape);
        host.Run(0.5f);
        host.PressKey(Key.Escape);
        host.Run(SpinSeconds);

        Assert.Null(Screens.Current);
        player.Restart();
        // Five crystals were spent on the spin and ten won. Nothing may be pending after the
        // restart, or the prize would be handed over again.
        Assert.Equal((10, false), (player.Crystals, World.Fortune.State.IsRewardPending));
    }

    [Fact]
    public void After_a_kill_in_mid_spin_the_wheel_opens_by_itself_and_hands_over_the_prize_once()
    {
        var customer = new Customer(wave: 6, crystals: 5);
        customer.Open(static screens => screens.ShowFortuneScreen());
        customer.Tap(customer.Screens.Fortune.CrystalButton, thenSeconds: 2);
        // The price is taken at the start of the spin, so a kill at this point has to be made good
        // by the prize after the restart.
        Assert.Equal(0, customer.Purse.Crystals);

        customer.KillAndRestart();
        Assert.Equal((10, 1), (customer.Purse.Crystals, customer.All<TakeFortuneRewardController>().Count()));

        // The prize is on screen but hasn't been taken. It was already paid, so a second kill must
        // neither pay it again nor open the wheel.
        customer.KillAndRestart();
        Assert.Equal((10, null), (customer.Purse.Crystals, customer.Sees));
    }

    [Theory]
    [InlineData(9, 0, false, true)]
    [InlineData(10, 5000, true, false)]
    public void The_battle_button_warns_of_a_boss_and_pulses_when_nothing_can_be_bought(
        int wave, int gold, bool isBoss, bool pulses)
    {
        Arrive(wave, world => world.Shopping.AddMoney(gold));
        // With the half second in Arrive this makes 4.4 seconds, a moment at which a pulsing
        // button is larger than its normal size. Another duration could hit a rest between two
        // pulses.
        host.Run(3.9f);

        Assert.Equal((isBoss, pulses), (city.ToBattle.Button.Look == ButtonLook.Danger, city.ToBattle.Scale.X > 1));
    }

    [Theory]
    [InlineData(9)]
    [InlineData(29)]
    [InlineData(49)]
    public void In_every_town_each_building_and_its_sign_lead_inside(int wave)
    {
        Arrive(wave, static _ => { });
        (SceneObject Place, ScreenType Inside)[] doors =
        [
            (Building(Look.Barracks), ScreenType.Barracks), (city.Town.Barracks.Door, ScreenType.Barracks),
            (Building(Look.TownHall), ScreenType.Townhall), (city.Town.TownHall.Door, ScreenType.Townhall),
            (Building(Look.Gate), ScreenType.Wall), (city.Town.Wall.Door, ScreenType.Wall),
            (Building(Look.Mine), ScreenType.GoldMine), (city.Town.Mine.Door, ScreenType.GoldMine),
            (Building(Look.FortuneTent), ScreenType.FortuneWheel),
        ];

        foreach (var (place, inside) in doors)
        {
            Tap(place);
            Assert.Equal(inside, Screens.Current?.Type);
            // The screen has to be gone before the next building can be tapped.
            Screens.Current!.Hide();
            host.Run(0.5f);
        }
    }

    [Theory]
    [InlineData(ScreenType.GoldMine)]
    [InlineData(ScreenType.FortuneWheel)]
    public void What_the_player_cannot_pay_leads_to_the_store_and_back(ScreenType place)
    {
        Arrive(6);
        Tap(Building(place == ScreenType.GoldMine ? Look.Mine : Look.FortuneTent));
        // The player arrives with neither gold nor crystals, so either button must lead to the
        // store. Leaving it unpaid returns to the same place with the mine at level 1 and no spin
        // made.
        Tap(place == ScreenType.GoldMine ? Screens.GoldMine.CapacityUpgrade.GoldButton : Screens.Fortune.CrystalButton);
        Assert.Equal(ScreenType.Store, Screens.Current?.Type);

        Screens.Store.Hide();
        host.Run(0.5f);
        Assert.Equal((place, 1, 0), (Screens.Current?.Type, World.Mines.Level(1), World.Fortune.State.TotalSpins));
    }

    [Fact]
    public void The_mine_is_emptied_once_and_its_gold_buys_a_larger_one()
    {
        Arrive(6);
        Tap(Building(Look.Mine));
        // The first tap empties the full mine. A day then passes at once and fills it again, but
        // the second tap comes too soon after the first and must not bring another 1000.
        host.Tap(Screens.GoldMine.TakeButton);
        player.Now += Day;
        host.Tap(Screens.GoldMine.TakeButton);
        Assert.Equal(1000, player.Gold);

        Tap(Screens.GoldMine.CapacityUpgrade.GoldButton);
        Assert.Contains(city.All<Label>(), static label => label.Text == "1.2k/1.2k");
        Assert.Contains(city.All<Label>(), static label => label.Text == Texts.MineUpgradeLockedDesc(8));
        player.Restart();
        // The larger mine costs 130 of the 1000 gold. Level counts from 1, so one upgrade makes it
        // 2.
        Assert.Equal((870, 2), (player.Gold, World.Mines.Level(1)));
    }

    /// <summary>
    /// An ad that is broken off still brings the plain 1000 gold, and it starts the same hour of
    /// waiting as one watched to the end.
    /// </summary>
    [Theory]
    [InlineData(true, 2000)]
    [InlineData(false, 1000)]
    public void An_ad_doubles_the_gold_if_it_is_watched_and_is_then_not_offered_for_a_while(bool isWatched, double gold)
    {
        Arrive(6);
        ((LocalAds)host.Stage.Platform.Ads).Watch = _ => Task.FromResult(new AdView(isWatched));
        World.Ads.Connect(KRGC.Features.Ads());
        Tap(Building(Look.Mine));
        host.Run(3);
        Tap(Screens.GoldMine.TakeX2Button);
        host.Run(1);

        Assert.Equal((gold, false), (player.Gold, Screens.GoldMine.TakeX2Button.Active));
        Assert.Contains(city.All<Label>(), static label => label.Text == Texts.MineTakeX2In("01:00:00"));
    }

    [Fact]
    public void The_town_follows_the_castle_that_is_chosen_on_the_map()
    {
        Arrive(21);
        Tap(city.MapButton);
        Assert.Equal([Texts.MapAttack, Texts.MapTake, Texts.MapBeatOff, Texts.MapTake], Screens.Map.All<Button>().Select(Words));
        // The list counts from 0 and castles from 1, so Castles[1] is castle 2. Choosing it closes
        // the map and moves the player there.
        Tap(Screens.Map.Castles[1].BeatOffButton);

        Assert.Null(Screens.Current);
        Assert.Contains(city.All<Picture>(), static picture => picture.Sprite == new TownLook(2).Ground);
        Assert.DoesNotContain(city.All<Picture>(), static picture => picture.Sprite == new TownLook(1).Ground);
        Assert.Contains(city.All<Plate>(), static plate => plate.Icon.Sprite == Sprites.Icons.Flag && plate.Amount == "1");
        Tap(Building(Look.Barracks));
        Assert.Equal(ScreenType.Barracks, Screens.Current?.Type);
        // The choice must also have reached the saved data, where a restart would read it.
        Assert.Equal("2", World.Saves.GetSaveDataByKey("battle")!.Data["castle"].ToString());

        Screens.Barracks.Hide();
        host.Run(0.5f);
        Tap(city.MapButton);
        Tap(Screens.Map.Castles[0].MoneyController.TakeButton);
        // The mine of castle 1 opens although the player now lives in castle 2.
        Assert.Equal((1, ScreenType.GoldMine), (Screens.GoldMine.Castle, Screens.Current?.Type));

        static Phrase Words(Button button) => button.Text;
    }

    [Theory]
    [InlineData("closed")]
    [InlineData("closed after a visit to the store")]
    [InlineData("killed")]
    public void From_the_mine_of_an_old_castle_the_player_comes_back_to_their_own(string end)
    {
        // The 130 gold are the exact price of the first upgrade. The second tap on the same button
        // therefore finds an empty purse and leads to the store.
        var customer = new Customer(wave: 21, gold: 130) { Now = Day };
        customer.World.Battles.Castle = 2;
        // The castle was set after the town had been built, so the town needs a moment to follow
        // before the map is opened.
        customer.Host.Run(0.5f);
        customer.Tap(customer.One<CityView>().MapButton);
        customer.Tap(customer.Screens.Map.Castles[0].MoneyController.TakeButton);
        var mine = customer.Screens.GoldMine;

        customer.Tap(mine.CapacityUpgrade.GoldButton);
        if (end == "closed after a visit to the store")
        {
            customer.Tap(mine.CapacityUpgrade.GoldButton);
            Assert.Equal(ScreenType.Store, customer.Sees);
            customer.CloseStore();
        }

        customer.Tap(mine.TakeButton);
        // The day's absence has filled the mine up to its new capacity of 1200.
        Assert.Equal((ScreenType.GoldMine, 1200), (customer.Sees, customer.Purse.Gold));
        if (end == "killed")
            customer.KillAndRestart();
        else
            customer.Escape();

        Assert.Equal((null, 2), (customer.Sees, customer.World.Battles.Castle));
        Assert.Contains(customer.All<Picture>(), static picture => picture.Sprite == new TownLook(2).Ground);
        // This storage counts upgrades from 0, unlike Mines.Level. The upgrade belongs to castle
        // 1, whose mine was open, and castle 2 stays without one.
        Assert.Equal([1, 0], new[] { 1, 2 }.Select(castle =>
            customer.World.Upgrades.State.GetStorageByKey(castle).GoldMineCapacity));
    }

    [Fact]
    public void An_artifact_that_is_put_on_replaces_the_one_before_it_and_stays_on()
    {
        Arrive(13, static world => Give(world, 8, 18, 8, 3, 17));
        Assert.Equal(5, city.ArtifactsButton.Button.Count);
        Tap(city.ArtifactsButton);
        var cards = Screens.Artifacts.Items;
        // Five artifacts were given but three cards are shown: artifact 8 appears once although it
        // is owned twice, and 3 has no card.
        Assert.Equal([8, 18, 17], cards.Select(static card => card.Artifact.Id));
        Assert.Equal(
            "+18% magician damage,\nup to 30% fewer calls for magic healing",
            library.Terms.Say(ArtifactViewConfig.Effects(cards[1].Artifact, World.Config)));

        Assert.All(cards, static card => Assert.Equal(ButtonLook.Go, card.ActivateButton.Look));
        // The order matters: 18 is still recommended while 8 is worn, but not the other way round.
        // Putting on 18 hides its own button and brings back that of 8.
        Tap(cards[0].ActivateButton);
        Assert.Equal(ButtonLook.Go, cards[1].ActivateButton.Look);
        Tap(cards[1].ActivateButton);
        Assert.Equal([true, false, true], cards.Select(static card => card.ActivateButton.Active));
        // No button is green: none of these artifacts has more stars than the worn one.
        Assert.All(cards, static card => Assert.Equal(ButtonLook.Neutral, card.ActivateButton.Look));
        Assert.Equal(1, city.ArtifactsButton.Button.Count);
        player.Restart();
        Assert.Equal(18, World.Artifacts.WornIn(ArtifactSlotType.Helmet)?.Id);
        Assert.Equal(0, World.Artifacts.GetValueForStat(StatType.WallHealth));
    }

    [Theory]
    [InlineData("en")]
    [InlineData("ru")]
    public void What_an_artifact_does_fits_on_its_card(string language)
    {
        // A library of its own, because Speak changes the language for whoever shares it.
        var texts = new Library(Library.Folder, DeviceScreen.SmallestStep);
        texts.Terms.Speak(language);
        var config = TestConfiguration.Load();
        var list = new Column
        {
            Children = [.. config.collections.artifacts.Select(artifact =>
                new ArtifactItemController(artifact, config, static () => { }, static () => { }))],
        };
        var shown = new HeadlessHost(texts);
        shown.Show(new Canvas { Children = [list] });
        shown.Run(0.1f);

        // The text column may be no higher than the card without its padding. The message names
        // the artifact whose text is too long.
        Assert.All(list.All<ArtifactItemController>(), static card => Assert.True(
            card.All<Column>().Single().Height <= card.Height - card.Padding.Top - card.Padding.Bottom, $"{card.Artifact.Id}"));
    }

    /// <summary>
    /// Wave 14 gives goal 7 to a player who owns an artifact, but 6 to one without: the first
    /// artifact stays the goal until it is owned. After the last goal, at wave 61, the corner is
    /// empty.
    /// </summary>
    [Theory]
    [InlineData(2, true, 1)]
    [InlineData(3, true, 2)]
    [InlineData(14, true, 7)]
    [InlineData(14, false, 6)]
    [InlineData(41, true, 10)]
    [InlineData(61, false, null)]
    public void The_corner_of_the_town_names_the_next_goal(int wave, bool hasArtifact, int? announcement)
    {
        Arrive(wave, world => Give(world, hasArtifact ? [8] : []));

        Assert.Equal(announcement != null, city.Announcement.Active);
        Assert.Equal(announcement != null, city.All<Label>().Any(label => label.Text.Text == $"ANNOUNCE_ITEM_{announcement}"));
    }

    /// <summary>
    /// Up to wave 12 the corner names the wave that brings the artifact. Once that is won, only the
    /// wheel can bring it, so the text and the screen behind the corner change.
    /// </summary>
    [Theory]
    [InlineData(12, true, ScreenType.Announce)]
    [InlineData(14, false, ScreenType.FortuneWheel)]
    public void A_player_without_artifacts_is_told_of_their_wave_only_until_it_is_won(int wave, bool namesWave, ScreenType opened)
    {
        Arrive(wave, static _ => { });

        Assert.Equal((namesWave, !namesWave), (host.Shows(Texts.AnnounceItemTarget6), host.Shows(Texts.AnnounceOnWheel)));
        Tap(city.Announcement);
        Assert.Equal(opened, Screens.Current?.Type);
    }

    /// <summary>
    /// The bar starts again at zero with each castle. 30 waves won are 10 of the 20 between 20 and
    /// 40, which makes 0.5, and 59 are 19 of 20. In the first castle, 9 of the 12 waves up to the
    /// goal make 0.75.
    /// </summary>
    [Theory]
    [InlineData(9, 0.75f)]
    [InlineData(20, 0)]
    [InlineData(30, 0.5f)]
    [InlineData(40, 0)]
    [InlineData(59, 0.95f)]
    public void The_bar_of_the_next_goal_counts_the_waves_of_its_castle(int won, float part)
    {
        var world = new WorldManagers(TestConfiguration.Load()) { Battles = { Level = won } };
        Give(world, 8);

        Assert.Equal(part, world.Announcements.Progress(world.Announcements.Goal!.Value), precision: 3);
    }

    [Fact]
    public void A_short_list_of_announcements_has_no_goal_of_artifacts()
    {
        var config = TestConfiguration.Load(static (main, _, _) => main["data"]["announcements"] = JSONNode.Parse("[5,10,20]"));
        var world = new WorldManagers(config) { Battles = { Level = 13 } };

        // Goals count from 0, so 2 is the entry for wave 20, the first one above the 13 waves won.
        // The player owns no artifact, yet without an entry for it the goal must not move to the
        // wheel.
        Assert.Equal((2, false), (world.Announcements.Goal, world.Announcements.IsGoalOnWheel));
    }

    [Fact]
    public void A_screen_that_opens_by_itself_waits_for_the_answer_to_an_alert()
    {
        Arrive(8, static _ => { });
        KRGC.Features.Alerts().AddAlert(new RateAlert(null, null));
        // Queued while the alert is open, so one second later there must still be no screen.
        // Escape answers the alert and lets the queue go on.
        Screens.Enqueue(Screens.ShowFortuneScreen);
        host.Run(1);
        Assert.Null(Screens.Current);

        host.PressKey(Key.Escape);
        host.Run(0.5f);
        Assert.Equal(ScreenType.FortuneWheel, Screens.Current?.Type);
    }

    /// <param name="wayHome">
    /// Seconds from the end of the victory's last page until the game is killed; 0 to kill it while the pages are open.
    /// </param>
    [Theory]
    [InlineData(20, 0, true)]
    [InlineData(20, 0.2f, false)]
    [InlineData(60, 0, false)]
    public void What_a_victory_has_brought_is_told_once_also_after_a_kill_on_the_way_home(
        int wave, float wayHome, bool isAnswered)
    {
        var customer = new Customer(wave);
        customer.World.Battles.ReplaceWave(wave, customer.World.Config);
        customer.Host.Run(2);
        Fight(static battle => battle.Filter<Enemy>());
        // Stands for the end of the victory's last page. The kill then falls between the battle
        // and the town.
        if (wayHome > 0)
            customer.One<BattleScene>().Battle.State.battleEnded.Value = true;
        customer.Host.Run(wayHome);

        customer.KillAndRestart();
        Assert.Equal(ScreenType.Announce, customer.Sees);
        // Whether the announcement is answered or cut off by the next kill, it must not come a
        // second time.
        if (isAnswered)
            customer.Tap(customer.Screens.Announcement.WayOut);

        customer.KillAndRestart();
        Assert.Null(customer.Sees);
        // The wall falls this time, so the battle is lost. A defeat brings nothing new, and the
        // earlier victory must not be told again either.
        Fight(static battle => battle.Filter<Wall>());
        customer.KillAndRestart();
        Assert.Null(customer.Sees);

        // Decides a battle by taking all health from one side: without enemies it is won, without
        // a wall it is lost. Three seconds let the fighters appear, and five bring up the pages at
        // the end.
        void Fight(Func<BattleWorld, Filter> losers)
        {
            customer.One<CitySceneController>().StartBattle(new BattleSceneLoadParameters());
            customer.Host.Run(3);
            var battle = customer.One<BattleScene>().Battle.World;
            foreach (var loser in losers(battle))
                battle.Get<Health>(loser).currentAmount = 0;
            customer.Host.Run(5);
        }
    }

    [Fact]
    public void Announcements_of_one_wave_follow_each_other_and_queued_screens_wait_for_them()
    {
        // Index 3 holds the fourth goal. Moving it to wave 8 lets it fall together with the fifth,
        // so two announcements are due at once.
        Arrive(8, static world => world.Config.data.announcements[3] = 8);
        Tap(city.Announcement);
        Screens.Enqueue(Screens.ShowFortuneScreen);

        foreach (var promise in new[] { Texts.AnnounceItemDesc4, Texts.AnnounceItemDesc5 })
        {
            Assert.Equal(ScreenType.Announce, Screens.Current?.Type);
            Assert.Contains(city.All<Label>(), label => label.Text == promise);
            // A tap beside the buttons turns to the next announcement. The wheel was queued before
            // the first was closed, yet it may open only after the second.
            Tap(new Vector2(20, 200));
        }

        Assert.Equal(ScreenType.FortuneWheel, Screens.Current?.Type);
    }

    [Fact]
    public void A_town_with_everything_open_leaves_nothing_to_the_garbage_collector()
    {
        Arrive(25, static world => world.Fortune.State.FreeSpins = 1);
        // Gives the town time to finish its entrance, so that the measured frame is an ordinary
        // one.
        host.Run(1);

        Assert.Equal(0, Heap.LeftBy(host.NextFrame));
    }

    /// <summary>
    /// The numbers are positions in the configured list, where they match the artifact's Id. The
    /// same one may be given more than once.
    /// </summary>
    private static void Give(WorldManagers world, params int[] artifacts)
    {
        foreach (var id in artifacts)
            world.Artifacts.AddArtifact(world.Config.collections.artifacts[id]);
    }

    /// <summary>Enters the town after a day's absence, so that the mines are full.</summary>
    private void Arrive(int wave, Action<WorldManagers>? prepare = null)
    {
        // The constructor takes the waves already won, so arriving at wave 6 means 5 victories.
        player = new TestPlayer(wave - 1) { Now = Day };
        // Runs before the CityView is built, so the town starts out with the prepared state and
        // doesn't have to notice a change.
        prepare?.Invoke(World);
        var place = new SceneObject();
        host.Show(new Game(place));
        city = place.Add(new CityView(World, static () => { }));
        host.Run(0.5f);
    }

    /// <summary>
    /// Finds a building by its sprite and throws when the town doesn't show it, for instance the
    /// mine before wave 4.
    /// </summary>
    private Picture Building(SpriteId walls) => city.Town.All<Picture>().First(picture => picture.Sprite == walls);

    /// <summary>
    /// Waits after the tap until the opened screen can be used. Call host.Tap directly where the
    /// next tap must come at once.
    /// </summary>
    private void Tap(SceneObject target)
    {
        host.Tap(target);
        host.Run(0.6f);
    }

    /// <summary>
    /// For a tap on a place where no particular button is meant.
    /// </summary>
    private void Tap(Vector2 place)
    {
        host.Tap(place.X, place.Y);
        host.Run(0.6f);
    }
}
