/*
 * Checks special offers from their conditions through countdown and payment to what remains after
 * a restart. Config replaces the game's offers with copies of one template, changed by a piece of
 * JSON per offer. Tests of the rules pass it to Start, which gives managers with a fixed clock,
 * and read the running offers as text through Running. Tests of the screens pass it to a Customer,
 * whose first offer usually opens by itself on arrival; many therefore begin with Escape.
 */
using Tarrowind.Bulwarth.City.UI.Controllers;
using Tarrowind.Bulwarth.World.Shopping;

namespace Tarrowind.Bulwarth.Tests.City;

public class OffersTests
{
    /// <summary>
    /// A fragment without outer braces, as it is pasted into the template of an offer. It grants
    /// twice the gold of a victory, 5 crystals, 30 minutes of endless lives, two boosters and an
    /// artifact.
    /// </summary>
    private const string Gift = """
        "reward":[{"user_type":0,"offer_iap":"gift","gold_factor":2,"crystals":5,"immortal":30,
        "booster_list":[{"id":4,"amount":2}],"artifact_list":[{"id":9}]}]
        """;

    /// <summary>2030-01-01, noon.</summary>
    private const long Today = 1_893_499_200;

    /// <summary>
    /// The expected text is the offer's id and its remaining seconds. The template's 30 minutes
    /// make 1800; an end date at 14:00, seen from noon, leaves 7200. An end that cannot be read
    /// keeps the offer from starting. In the last case the reward suits no such player, so the
    /// alternative starts in its place.
    /// </summary>
    [Theory]
    [InlineData("""{"trigger":{"wave_start":5}}""", "1:1800")]
    [InlineData("""{"trigger":{"wave_start":6}}""", "")]
    [InlineData("""{"trigger":{"defeat_to_unlock":1}}""", "1:1800")]
    [InlineData("""{"trigger":{"defeat_to_unlock":2}}""", "")]
    [InlineData("""{"trigger":{"session_start":1}}""", "")]
    [InlineData("""{"only_ios":true}""", "")]
    [InlineData("""{"trigger":{"start_date_time":"2029-01-01","end_date_time":"2030-01-01 14:00"}}""", "1:7200")]
    [InlineData("""{"trigger":{"start_date_time":"2029-01-01","end_date_time":"2030-01-01 10:00"}}""", "")]
    [InlineData("""{"trigger":{"start_date_time":"2029-01-01","end_date_time":"soon"}}""", "")]
    [InlineData("""{"reward":[{"user_type":3}],"alternative_offer":2}""", "2:1800")]
    public void An_offer_begins_when_its_conditions_hold(string offer, string expected)
    {
        // The second offer waits for wave 99, so it can appear only as the alternative to the
        // first.
        var world = Start(Config(offer, """{"trigger":{"wave_start":99}}"""), new SavesInMemory { IsFirstLaunch = true });
        // Four waves won make the fifth the next one, and it has been lost once. That is why
        // wave_start 5 and one defeat suffice, but 6 and two do not.
        world.Battles.Level = 4;
        world.Analytics.WaveEnded(Bulwarth.World.Ads.BattleResult.Lose, 5, 0);

        world.Offers.UpdateOffersStatus();

        Assert.Equal((expected, expected != ""), (Running(world.Offers), world.Offers.OffersState.IsFirstOfferAppear));
    }

    [Theory]
    [InlineData(40, "1:60 2:100", "2:100 1:1800")]
    [InlineData(200, "1:-100 2:100", "1:-100 2:100")]
    public void An_offer_that_ends_comes_again_unless_the_game_was_closed(int away, string loaded, string inTown)
    {
        // The saved offer 7 does not exist in the configuration and must vanish on loading.
        var saved = JSONNode.Parse(
            """{"ofr_tm_dctnr_nw":[{"index":1,"time":100},{"index":2,"time":100},{"index":7,"time":900}]}""");
        var saves = new SavesInMemory(new SaveData("offers", saved)) { TimeBetweenSessions = away };

        var config = Config("{}", """{"remove_after_close":true}""");
        var offers = Start(config, saves).Offers;
        Assert.Equal(loaded, Running(offers));
        // After 40 seconds away the first offer has 100 - 40 = 60 left, so this ends it and it
        // starts afresh with 1800. After 200 seconds away it is at -100 and stays there. The
        // second keeps its 100 throughout.
        offers.Tick(60);
        offers.UpdateOffersStatus();
        Assert.Equal(inTown, Running(offers));

        // Saves and loads once more, to show that the result outlasts a restart.
        offers = Start(config, new SavesInMemory(offers.ToSaveData())).Offers;
        offers.UpdateOffersStatus();
        Assert.Equal(inTown, Running(offers));
    }

    [Theory]
    [InlineData(21, 1, 2)]
    [InlineData(41, 2, 3)]
    [InlineData(45, 1, 3)]
    public void The_pack_for_a_new_castle_shows_the_newest_one_wherever_the_player_is(int wave, int castle, int shown)
    {
        var world = new WorldManagers(TestConfiguration.Load());
        world.Battles.ReplaceWave(wave, world.Config);
        // The castle the player is at may lag behind the wave; the picture must follow the wave.
        // In wave 41 it is the third castle, even from the second.
        world.Battles.Castle = castle;

        var sign = new OfferButtonController(world.Config.collections.offersBases[5], world, static () => { });

        SpriteId[] castles = [Sprites.Map.Castle1, Sprites.Map.Castle2, Sprites.Map.Castle3];
        Assert.Contains(sign.All<Picture>(), picture => picture.Sprite == castles[shown - 1]);
    }

    [Fact]
    public void Offers_come_count_down_and_go()
    {
        // Only the first offer is cut to one minute; the others keep their 30.
        var player = new Customer(wave: 3, config: Config("""{"time":1}""", "{}", "{}"));
        Assert.Equal((ScreenType.Offer, 1), (player.Sees, player.Screens.Offer.OfferId));
        Assert.Equal([1, 2], Buttons(player));

        player.Now += 59;
        player.Host.NextFrame();
        // One second is left, and it shows twice: on the open page and on the offer's button in
        // the town.
        Assert.Equal(2, player.All<Label>().Count(static label => label.Text == "00:00:01"));
        player.Now++;
        player.Host.Run(0.5f);

        Assert.Null(player.Sees);
        Assert.Equal([2], Buttons(player));
    }

    [Theory]
    [InlineData(1, null)]
    [InlineData(2, ScreenType.Offer)]
    public void The_end_of_an_offer_closes_only_its_own_page(int shown, ScreenType? expected)
    {
        var player = new Customer(wave: 3, config: Config("""{"time":1}""", "{}"));
        player.Escape();
        // Opens the page of the first offer, which ends after 60 seconds, or that of the second,
        // which goes on. Only the former may close.
        player.Open(screens => screens.ShowOfferScreen(shown));

        player.Now += 60;
        player.Host.Run(0.5f);

        Assert.Equal(expected, player.Sees);
    }

    /// <summary>
    /// An offer of type 9 is paid in crystals: 40 - 15 + 5 = 30. One of type 1 is paid through the
    /// platform's store, so the 5 are simply added to the 40.
    /// </summary>
    [Theory]
    [InlineData("""{"type":9,"crytals_price":15}""", 40 - 15 + 5)]
    [InlineData("""{"type":1}""", 40 + 5)]
    public void A_double_click_buys_all_that_an_offer_holds_once_and_for_good(string offer, int crystals)
    {
        var player = new Customer(wave: 3, crystals: 40, config: Config(offer));
        var bought = player.World.Config.collections.offersBases.Single();

        player.DoubleClick(player.Screens.Offer.BuyOfferButton);
        Assert.Empty(Buttons(player));
        // A further purchase, made directly and past the screen, must be refused as well.
        Assert.False(player.Host.Await(player.World.Shopping.BuyOfferBase(bought)).Value);
        player.KillAndRestart();

        var world = player.World;
        // Read after the restart, so these values come from the save. The gold is twice the reward
        // for winning wave 3, and 1800 seconds are the 30 minutes of endless lives.
        Assert.Equal((2 * world.Config.collections.waves.At(3).winReward.money, crystals), player.Purse);
        Assert.Equal((2, player.Now + 1800), (world.Battles.BoosterHurricaneAmount, world.Lives.State.ImmortalEndsTime));
        Assert.Equal([9], world.Artifacts.State.AvailableArtifacts);
        Assert.Null(player.Sees);
    }

    [Fact]
    public void An_offer_tells_when_the_player_owns_its_artifact_already()
    {
        var player = new Customer(wave: 3, config: Config("{}"));
        Assert.False(player.Host.Shows(Texts.ArtifactOwned));
        // The page that opened by itself has to close first, so that it is opened anew with the
        // artifact owned.
        player.Escape();

        player.World.Artifacts.AddArtifact(player.World.Config.collections.artifacts[9]);
        player.Open(static screens => screens.ShowOfferScreen(1));

        Assert.Equal((true, true), (player.Host.Shows(Texts.OfferRichDesc), player.Host.Shows(Texts.ArtifactOwned)));
    }

    [Fact]
    public void A_double_click_that_closes_a_screen_does_not_buy_the_offer_that_has_waited_behind_it()
    {
        var player = new Customer(wave: 3, crystals: 40, config: Config("""{"type":9,"crytals_price":15}"""));
        var buy = player.Screens.Offer.BuyOfferButton;
        // Remembers where the buy button is while the offer is visible; the taps below go to this
        // spot although another screen covers it at first.
        var place = buy.ToScreen(buy.Size / 2) / player.Host.Stage.Screen.Step;
        player.Escape();
        player.Open(static screens => screens.ShowAnnouncementScreen(isLocked: true, null));
        // The offer waits in the queue until the announcement closes. The first tap closes it, and
        // the second, 0.15 seconds later, falls where the buy button appears. The 40 crystals must
        // remain.
        player.Screens.Enqueue(() => player.Screens.ShowOfferScreen(1));

        player.Host.Tap(place.X, place.Y);
        player.Host.Run(0.15f);
        player.Host.Tap(place.X, place.Y);
        player.Host.Run(0.5f);

        Assert.Equal((ScreenType.Offer, 40), (player.Sees, player.Purse.Crystals));
    }

    [Fact]
    public void An_offer_that_opens_by_itself_asks_for_its_price_a_little_later()
    {
        var player = new Customer(wave: 3, config: Config("{}"));
        player.Escape();

        player.Screens.ShowOfferScreen(-1);
        // The price must still be missing after 0.9 seconds and be there after 1.4.
        player.Host.Run(0.9f);
        Assert.False(player.Screens.Offer.BuyOfferButton.IsInteractable);
        player.Host.Run(0.5f);

        Assert.True(player.Screens.Offer.BuyOfferButton.IsInteractable);
    }

    [Theory]
    [InlineData(0, ScreenType.Offer)]
    [InlineData(1800, null)]
    public void Missing_crystals_lead_to_the_store_and_back_unless_the_offer_is_over_by_then(int seconds, ScreenType? expected)
    {
        var player = new Customer(wave: 3, crystals: 4, config: Config("""{"type":9,"crytals_price":15}"""));

        player.Tap(player.Screens.Offer.BuyOfferButton);
        // The store names the missing amount: 15 - 4 = 11. The 1800 seconds of the second case are
        // the offer's whole duration, so closing the store then leads back to the town.
        Assert.Equal((ScreenType.Store, 11), (player.Sees, (double)player.Screens.Store.NotEnough));
        player.Now += seconds;
        player.CloseStore();

        Assert.Equal(expected, player.Sees);
    }

    [Fact]
    public void An_offer_that_is_paid_without_a_pending_mark_is_granted_once()
    {
        var player = new Customer(wave: 3, config: Config("{}"));

        for (var payment = 0; payment < 2; payment++)
        {
            // Goes straight to the payment and skips BuyOfferBase, which would mark the offer as
            // pending. Paid twice, it must still be listed once and bring 5 crystals, not 10.
            player.Host.Await(player.World.Shopping.PurchaseShopItem(player.World.Shopping.OfferIapsBases[0]));
        }

        Assert.Equal([1], player.World.Offers.OffersState.purchasedOffers);
        Assert.Equal(5, player.Purse.Crystals);
    }

    [Fact]
    public async Task A_purchase_that_never_reaches_the_store_leaves_no_offer_pending()
    {
        var world = Start(Config("{}"), new SavesInMemory());
        world.Offers.UpdateOffersStatus();

        var purchase = await world.Shopping.BuyOfferBase(world.Offers.GetActualOffers()[0]);

        Assert.False(purchase.Succeeded);
        // 0 in the save means that no offer is pending.
        Assert.Equal(0, world.Shopping.ToSaveData().Data["pursharing_offer_base_id"].AsInt());
    }

    [Fact]
    public void In_the_whole_game_an_offer_counts_down_while_the_game_is_closed_or_minimised()
    {
        const int Day = 86_400, Hour = 3600;
        using var server = new TestServer();
        var library = new Library(Library.Folder, DeviceScreen.SmallestStep);
        var folder = DataFolder.Temporary();
        var (host, world) = Enter();
        world.Battles.Level = 3;
        world.Offers.UpdateOffersStatus();
        host.Close();

        // One hour passes on the server while the game is closed, a second while it is paused.
        server.Clock.Advance(TimeSpan.FromSeconds(Hour));
        (host, world) = Enter();
        host.Pause(Hour);
        host.Run(1);

        // A day less two hours is 79,200 seconds; the 10 below that allow for the seconds played
        // in between.
        Assert.InRange(world.Offers.OffersState.offerTimeDictionary.Single().Value, Day - 2 * Hour - 10, Day - 2 * Hour);

        (HeadlessHost, WorldManagers) Enter()
        {
            // Both hosts get the same data folder, so the second finds what the first has saved.
            var started = server.NewHost(library, folder);
            started.Show(new Game(server.Address));
            started.Run(1.5f);
            started.GoToBattle();
            started.Run(2);
            return (started, started.Managers());
        }
    }

    [Theory]
    [InlineData(PurchaseFault.Cancelled)]
    [InlineData(PurchaseFault.Declined)]
    public void An_offer_that_is_not_paid_stays_and_can_be_bought_afterwards(PurchaseFault fault)
    {
        var player = new Customer(wave: 3, config: Config("{}"));

        // The first answer is a fault and brings nothing; the second is null, meaning paid, and
        // brings the 5 crystals.
        foreach (var (answer, crystals) in new (PurchaseFault?, int)[] { (fault, 0), (null, 5) })
        {
            player.PlatformStore.Ask = _ => Task.FromResult(answer);
            player.Tap(player.Screens.Offer.BuyOfferButton);
            Assert.Equal(crystals, player.Purse.Crystals);
        }
    }

    [Fact]
    public void While_the_platform_has_not_answered_the_offer_cannot_be_ordered_again()
    {
        var player = new Customer(wave: 3, config: Config("{}"));
        var orders = 0;
        player.PlatformStore.Ask = _ =>
        {
            orders++;
            // This task is never completed, so the order stays open even after the page is closed
            // and opened again.
            return new TaskCompletionSource<PurchaseFault?>().Task;
        };

        player.Tap(player.Screens.Offer.BuyOfferButton);
        player.Escape();
        player.Open(static screens => screens.ShowOfferScreen(1));
        player.Tap(player.Screens.Offer.BuyOfferButton);

        Assert.Equal(1, orders);
    }

    /// <param name="changes">
    /// JSON for each offer. Unless it says otherwise, the offer lasts 30 minutes, costs money and is always due.
    /// </param>
    private static GameConfiguration Config(params string[] changes) => TestConfiguration.Load((_, _, file) =>
    {
        file["offer_iaps"] = JSONNode.Parse("""[{"id":1,"iap_title":"gift","name":"gift","iap":"gift","equivalent":2.99}]""");
        // Ids follow the order of the arguments, starting at 1.
        file["offers"] = JSONNode.Array(changes.Select(static (change, place) =>
        {
            var offer = JSONNode.Parse($$"""
                {"id":{{place + 1}},"name":"OFFER_RICH_NAME","desc":"OFFER_RICH_DESC","type":1,"time":30,"profit":25,
                "trigger":{},"regions":[],{{Gift}}}
                """);
            var changed = JSONNode.Parse(change);
            // Replaces whole top-level entries and does not merge them: a changed trigger or
            // reward takes the place of the template's entire one.
            foreach (var name in changed.Names)
                offer[name] = changed[name];
            return offer;
        }));
    });

    /// <summary>
    /// The clock stands still at Today, so remaining times come out exact.
    /// </summary>
    private static WorldManagers Start(GameConfiguration config, SavesInMemory saves) =>
        new(config, saves, unixTime: static () => Today);

    /// <summary>
    /// Gives for example "1:60 2:100": id and seconds left, in the order of the dictionary.
    /// </summary>
    private static string Running(OffersManager offers) =>
        string.Join(' ', offers.OffersState.offerTimeDictionary.Select(static offer => $"{offer.Key}:{offer.Value}"));

    /// <summary>
    /// The ids of the offers that have a button on the stage.
    /// </summary>
    private static IEnumerable<int> Buttons(Customer player) =>
        player.All<OfferButtonController>().Select(static button => button.Offer.Id);
}
