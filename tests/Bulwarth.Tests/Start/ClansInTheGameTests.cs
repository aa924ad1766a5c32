/*
 * Tests clans, badges, subscription and settings within the whole game, against a test server.
 * Launch starts the game on the test's data folder and returns the host together with the clan
 * core of that start, so after a restart both must be replaced. Tests await the answer to a
 * request, and run the host to let time pass for what the game does by itself. Faults on the
 * server play the part of outages, and trips between battle and city bring on the updates and
 * alerts that wait for the town.
 */
using System.Globalization;
using Tarrowind.Bulwarth.City.UI.Controllers.Screens;
using Tarrowind.Clans;
using Tarrowind.Clans.Model.Badges.UserBadges;
using Tarrowind.GameCore.Features.Clans;
using Tarrowind.GameCore.Features.CoreDefaults;
using Tarrowind.GameCore.Networking;
using Tarrowind.GameCore.Ui.Fragments;
using Tarrowind.GameCore.Ui.Screens;
using Tarrowind.GameCore.Ui.Settings;

namespace Tarrowind.Bulwarth.Tests.Start;

public sealed class ClansInTheGameTests : IDisposable
{
    private static readonly Library library = new(Library.Folder, DeviceScreen.SmallestStep);

    /// <summary>
    /// xUnit creates the class anew for each test case, so server and files are shared only by the
    /// starts within one case.
    /// </summary>
    private readonly TestServer server = new();
    private readonly DataFolder files = DataFolder.Temporary();

    [Fact]
    public void The_clan_its_price_and_the_badges_are_still_there_when_the_game_starts_again()
    {
        var (host, clans) = Launch();
        Assert.Null(host.Await(clans.RegisterPlayer("Ann", null, "de")).Failure);
        // The crown is refused while the player can't pay. The same purchase succeeds once they
        // have been given 500 crystals.
        Assert.False(host.Await(clans.State.PlayerBadgesStorage!.BuyBadge("player_buy_crown")).Succeeded);
        clans.State.Game.AddHardCurrency(500);
        Assert.Null(host.Await(clans.CreateClanRequest(new(clans.State.Game.PlayerId) { Title = "Owls" })).Failure);
        Assert.Null(host.Await(clans.State.PlayerBadgesStorage!.BuyBadge("player_buy_crown")).Failure);
        host.Run(0.5f);
        // Read before closing, to be compared with the balance after the restart.
        var crystals = clans.State.Game.CurrencyAmount;
        host.Close();

        // More than a day passes between the two starts, which brings the player the badge for the
        // first day.
        server.Clock.Advance(TimeSpan.FromHours(30));
        (host, clans) = Launch();

        Assert.Equal(("Owls", crystals), (clans.State.Clan?.Title, clans.State.Game.CurrencyAmount));
        // Sorting makes the comparison independent of the order in which the badges are stored, so
        // the expected list must be kept sorted too.
        Assert.Equal(
            ["player_became_moderator 1", "player_buy_crown 1", "player_clan_created 1", $"{CoreBadges.LifeTimeKey} 1"],
            clans.State.PlayerBadgesStorage!.BadgeList.Select(static badge => $"{badge.Id} {badge.Level}").Order());
        Assert.Equal((null, null), (clans.State.PerksStorage, clans.State.Warehouse));

        // The alert about the badge for the first day is not shown in battle, only in the city.
        host.Run(4);
        host.GoToBattle();
        host.Run(3);
        Assert.False(ShowsBadge());
        host.ReturnToCity();
        Assert.True(ShowsBadge());

        // The tap opens the store, with its buy button in the same place. A hasty second tap must not press that.
        var wear = host.MiddleOf(host.Stage.Root.All<Button>().Single(static button => button.Text == Texts.KrgcUiBadgeWear));
        host.Tap(wear.X, wear.Y);
        host.Run(0.5f);
        host.Tap(wear.X, wear.Y);
        host.Run(1);
        Assert.Equal("", clans.State.PlayerBadgesStorage!.ActiveBadge?.Id);
        // Buying the subscription completes what the first tap asked for: the badge is then worn
        // without another tap on its button.
        host.Tap(Texts.KrgcUiTestStoreBuy);
        host.Run(1);
        Assert.Equal(CoreBadges.LifeTimeKey, clans.State.PlayerBadgesStorage!.ActiveBadge?.Id);
        host.Close();

        bool ShowsBadge() => host.Shows(Texts.KrgcUiBadgeNewTitle);
    }

    /// <summary>
    /// Each case loses the answer to one kind of edit. After the restart, the clan's new title is
    /// expected to hold in the first case, and the player's old name in the second, both in the
    /// game and on the server.
    /// </summary>
    [Theory]
    [InlineData("/clans/clan/update", "Eagles")]
    [InlineData("/game/player/update", "Owls")]
    public void An_edit_without_an_answer_is_free_and_everybody_sees_the_same_once_the_player_is_in_town(
        string path, string title)
    {
        var (host, clans) = Launch();
        Assert.Null(host.Await(clans.RegisterPlayer("Ann", null, "de")).Failure);
        clans.State.Game.AddHardCurrency(500);
        Assert.Null(host.Await(clans.CreateClanRequest(new(clans.State.Game.PlayerId) { Title = "Owls" })).Failure);
        host.Run(1);
        server.Faults.Set("/", Fault.Dead);
        // The fault lasts for as many tries as a request makes, so each repeated try loses its
        // answer too.
        server.Faults.Set(path, Fault.LostReply, NetworkApiRequest.MostTries);
        Assert.NotNull(host.Await(path.StartsWith("/clans", StringComparison.Ordinal)
            ? clans.UpdateClanRequest(new(clans.State.Game.PlayerId, clans.State.Clan) { Title = "Eagles" })
            : clans.UpdatePlayerRequest("Eagles", null, "de")).Failure);
        // Read after the edit has failed. The comparison at the end shows that settling it in the
        // next run costs nothing.
        var crystals = Crystals();
        host.Close();

        server.Faults.Clear();
        (host, clans) = Launch();
        // Passes through a battle, as the game and the server need to agree only once the player
        // is back in town.
        host.Run(4);
        host.GoToBattle();
        host.Run(3);
        host.ReturnToCity();

        var seen = host.Await(clans.State.ProfileCache.GetCurrentServerPlayerAsync()).Value!;
        Assert.Equal((title, "Ann", "Ann"), (clans.State.Clan?.Title, clans.State.Game.Nickname, seen.Nickname));
        Assert.Equal(crystals, Crystals());
        host.Close();

        // Uses the variable and not a copy of it, so after the second launch this reads the new
        // core.
        double Crystals() => double.Parse(clans.State.Game.CurrencyAmount, CultureInfo.InvariantCulture);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Who_starts_before_the_server_is_up_can_found_a_clan_without_another_start(bool isAtHome)
    {
        using var other = new TestServer();
        // If the player isn't at home, they register on another server first. The one that they
        // meet later has then never heard of the player in the saved files.
        var (host, clans) = Launch(isAtHome ? server : other);
        Assert.Null(host.Await(clans.RegisterPlayer("Ann", null, "de")).Failure);
        clans.State.Game.AddHardCurrency(500);
        host.Close();

        // Starts during the outage and lets requests fail for 30 s. Then the same run gets 30 s
        // with the server up, in which it must connect without a restart.
        server.Faults.Set("/", Fault.Dead);
        (host, clans) = Launch();
        host.Run(30);
        server.Faults.Clear();
        host.Run(30);

        Assert.Null(host.Await(clans.CreateClanRequest(new(clans.State.Game.PlayerId) { Title = "Owls" })).Failure);
        // Runs on after the clan is founded, to see that it outlasts the updates that follow.
        host.Run(30);
        Assert.Equal("Owls", clans.State.Clan?.Title);
        host.Close();
    }

    [Fact]
    public void The_settings_show_a_name_that_was_changed_on_the_page_over_them()
    {
        var (host, clans) = Launch();
        KRGC.Features.Screens()!.CoreScreensSystem!.OpenFragment(CoreFragmentKind.Settings);
        var pages = host.Stage.Root.All<FragmentsPanel>().Single();
        // Opens a page over the settings, so that the name changes while they are covered.
        pages.FragmentsSystem!.ShowFragment(CoreFragmentKind.DevMode);
        Assert.Null(host.Await(clans.RegisterPlayer("Ann", null, "de")).Failure);

        // No time passes between this and the check, so closing the page must refresh the settings
        // at once.
        pages.All<DevModeFragment>().Single().CloseRequest();

        Assert.Contains(pages.All<Label>(), static label => label.Text == "Ann");
        host.Close();
    }

    [Fact]
    public void Who_signs_out_has_no_spare_copy_until_they_connect_again()
    {
        var host = server.NewHost(library, files);
        var account = new Account();
        // Set before Play, so that the game has this account from its start.
        host.Stage.Platform.SignIn = account;
        host.Play(new Game(server.Address));
        OpenSettings();
        Assert.True(host.Shows(Texts.KrgcUiSettingsCloudOk));
        account.IsSignedIn = false;
        // The game learns that the player has signed out when it comes back from the pause.
        host.Pause(1);
        Assert.True(host.Shows(Texts.KrgcUiSettingsCloudError));
        // The account now answers with a cancellation, so this attempt fails.
        host.Answer(Texts.KrgcUiSettingsCloudConnect);
        host.Close();

        // The player has cancelled signing in, so the next start doesn't ask again.
        (host, _) = Launch();
        // Launch sets no Account, so signing in would work on this host. The empty list thus shows
        // that the game hasn't connected by itself.
        Assert.Empty(host.Await(host.Stage.Platform.SavedGames.List()).Value!);
        OpenSettings();
        host.Answer(Texts.KrgcUiSettingsCloudConnect);

        Assert.True(host.Shows(Texts.KrgcUiSettingsCloudOk));
        // Connecting again stores a copy without any further step by the player.
        Assert.Single(host.Await(host.Stage.Platform.SavedGames.List()).Value!);
        host.Close();

        static void OpenSettings() => KRGC.Features.Screens()!.CoreScreensSystem!.OpenFragment(CoreFragmentKind.Settings);
    }

    [Fact]
    public void Without_mail_program_and_browser_the_addresses_of_the_settings_are_copied_and_a_banner_says_so()
    {
        var (host, _) = Launch();
        // From now on the host refuses to open links, so the game has to fall back on the
        // clipboard.
        host.OpensLinks = false;
        KRGC.Features.Screens()!.CoreScreensSystem!.OpenFragment(CoreFragmentKind.Settings);
        host.Run(0.5f);

        host.Tap(host.Stage.Root.All<RoundButton>().Single(static button => button.Icon == Sprites.Icons.Mail));
        host.Run(0.5f);

        Assert.Equal((KRGC.Features.CoreDefaults().SupportMail, true), (host.Clipboard, host.Shows(Texts.KrgcUiLinkCopied)));

        host.Stage.Root.All<SettingRow>().Single(static row => row.Shows(Texts.KrgcUiSettingsMoreGames))
            .All<RoundButton>().Single().Click();
        Assert.EndsWith("/pages/games", host.Clipboard);
        host.Close();
    }

    [Fact]
    public void The_small_buttons_of_the_subscription_restore_and_lead_to_policy_and_terms()
    {
        var (host, _) = Launch();
        host.Run(4);
        host.GoToBattle();
        host.Run(2);
        host.SkipLessons();
        host.ReturnToCity();
        var screens = host.Stage.Root.All<CityView>().Single().Screens;
        screens.ShowStoreScreen();
        screens.Store.OnButtonClicked(TabType.Subscription);

        // The order matters to both checks: restoring comes last, so that its message is still on
        // the screen, and the policy comes before the terms in the list of opened pages. Restoring
        // must open no page.
        foreach (var words in (Phrase[])[Texts.StorePolicy, Texts.StoreTerms, Texts.StoreRestore])
            host.Answer(words);

        Assert.True(host.Shows(Texts.StoreRestored));
        Assert.Equal(["privacy", "terms"], host.Opened.Select(static page => page.Segments[^1]));
        host.Close();
    }

    [Fact]
    public void A_subscriber_writes_to_the_world_for_free_and_wears_a_badge_and_others_see_it()
    {
        var (host, clans) = Launch();
        Assert.Null(host.Await(clans.RegisterPlayer("Ann", null, "de")).Failure);
        host.Run(4);
        host.GoToBattle();
        host.Run(2);
        var chat = clans.State.GlobalChat!;
        var badges = clans.State.PlayerBadgesStorage!;
        // Neither right is there before the purchase, so the later check shows what the
        // subscription brings.
        Assert.Equal((false, false), (chat.HasSubscription, badges.CanSetActiveBadge));

        // Awaited only after the tap on the store's button, as the purchase can't end before it.
        var purchase = clans.State.Game.PurchaseSubscription();
        host.Run(0.5f);
        host.Tap(Texts.KrgcUiTestStoreBuy);
        Assert.True(host.Await(purchase).Succeeded);
        host.Run(11);

        Assert.Equal((true, true), (chat.HasSubscription, badges.CanSetActiveBadge));
        Assert.Contains(badges.BadgeList, static badge => badge is { Id: StoreAdditionalBadges.SubscriptionBadgeKey, Level: 1 });

        badges.SetActiveBadge(StoreAdditionalBadges.SubscriptionBadgeKey, 1);
        host.Run(0.5f);
        // Asks for the player's profile as the server has it, which is what others get to see,
        // instead of relying on the state of this game.
        var seen = host.Await(clans.State.ProfileCache.GetCurrentServerPlayerAsync()).Value!;
        Assert.Equal((true, StoreAdditionalBadges.SubscriptionBadgeKey), (seen.HasSubscription, seen.ActiveBadge?.Id));
        host.Close();
    }

    [Fact]
    public void A_badge_earned_on_the_way_into_battle_waits_for_the_town_once_its_subscription_is_declined()
    {
        var (host, clans) = Launch();
        Assert.Null(host.Await(clans.RegisterPlayer("Ann", null, "de")).Failure);
        host.Run(4);
        host.GoToBattle();
        host.Run(2);
        host.SkipLessons();
        host.ReturnToCity();
        // The first trip was there to get past the lessons. The badge is earned on this second
        // one, 0.2 s after it starts.
        host.GoToBattle();
        host.Run(0.2f);
        // Adds 500 messages to the count in one step, which is enough for a new badge and its
        // alert.
        clans.State.PlayerBadgesStorage!.UpdateBadgeProgress(CoreBadges.TotalMessagesKey, 500, isDeltaProgress: true);
        host.Run(4);
        var battle = host.Stage.Root.All<BattleScene>().Single().Battle.World;
        host.Answer(Texts.KrgcUiBadgeWear);
        var begun = battle.BattleTime;
        // The request for a subscription is open during these 2 s, so the battle's clock must
        // stand still.
        host.Run(2);
        Assert.Equal(begun, battle.BattleTime);

        host.Answer(Texts.Cancel);
        host.Run(2);
        // After the refusal the battle goes on. The range is wide, as battle time needn't match
        // the 2 s of the host exactly.
        Assert.InRange(battle.BattleTime - begun, 1, 4);
        Assert.False(host.Shows(Texts.KrgcUiBadgeNewTitle));

        host.ReturnToCity();
        Assert.True(host.Shows(Texts.KrgcUiBadgeNewTitle));
        host.Close();
    }

    [Fact]
    public void The_clans_score_rises_with_each_won_wave_or_after_an_outage_once_the_player_is_back_in_the_city()
    {
        var (host, clans) = Launch();
        clans.State.Game.AddHardCurrency(500);
        Assert.Null(host.Await(clans.RegisterPlayer("Ann", null, "de")).Failure);
        Assert.Null(host.Await(clans.CreateClanRequest(new(clans.State.Game.PlayerId) { Title = "Owls" })).Failure);
        host.Run(4);
        host.GoToBattle();
        // Outlasts the delay for important updates. After that, the score of a new level is
        // expected on the server within 1 s.
        host.Run(clans.Params.updateRequestImportantDelay + 1);

        host.Managers().Battles.Level = 3;
        host.Run(1);
        Assert.Equal([3], ClanScore());

        // The wave is won during the outage, and the wait is again longer than the delay, so
        // sending it has failed before the server is back. The return to the city must make up for
        // it.
        server.Faults.Set("/", Fault.Dead);
        host.Managers().Battles.Level = 4;
        host.Run(clans.Params.updateRequestImportantDelay + 1);
        server.Faults.Clear();
        host.ReturnToCity();

        var seen = host.Await(clans.State.ProfileCache.GetCurrentServerPlayerAsync()).Value!;
        Assert.Equal(4, seen.Score);
        // The badge for founding the clan must have reached the server too, not just the score.
        Assert.Contains(seen.UnlockedBadges!, static badge => badge is { Id: CoreBadges.ClanCreatedKey, Level: 1 });
        Assert.Equal([4], ClanScore());
        host.Close();

        // Reads the server's database directly. There is one row for each clan, so comparing with
        // a list of one number also shows that no second clan exists.
        IEnumerable<double> ClanScore() => server.Services.Query<double>("SELECT score FROM clans");
    }

    [Fact]
    public void The_button_in_the_town_opens_the_clans_from_their_wave_on_and_nothing_reaches_the_town_under_them()
    {
        var (host, clans) = Launch();
        host.Run(4);
        host.GoToBattle();
        host.Run(2);
        host.SkipLessons();
        host.ReturnToCity();
        var root = host.Stage.Root;
        var city = host.Stage.Root.All<CityView>().Single();
        var world = host.Managers();

        // The unlock level counts waves, which are one ahead of Level. If it were 10, Level 8
        // would still be closed, and Level 9, set below, would be open.
        world.Battles.Level = world.Config.data.clansUnlockLevel - 2;
        Tap(city.ClansButton);
        Assert.False(clans.IsClansShowed);
        Assert.NotEmpty(city.ClansButton.All<Tooltip>());

        world.Battles.Level++;
        // The level was set directly and not by winning a battle, so the test introduces the clans
        // itself.
        clans.IntroduceClans();
        Tap(city.ClansButton);
        host.Type("Ann");
        Tap(root.All<Button>().Single(static button => button.Text == Texts.ClansRegSave));
        Assert.True(clans.State.Registered);
        // This button belongs to the city, which now lies under the clans. The tap at its place
        // must open no screen there and leave the clans open.
        Tap(city.All<RoundButton>().First(static button => button.Icon == Sprites.Icons.Plus));
        Assert.Null(city.Screens.Current);
        Assert.True(clans.IsClansShowed);
        host.PressKey(Key.Escape);
        host.Run(0.5f);
        Assert.False(clans.IsClansShowed);
        host.Close();

        // Runs for a second after each tap, so that whatever it opens is there for the next step.
        void Tap(SceneObject target)
        {
            host.Tap(target);
            host.Run(1);
        }
    }

    [Fact]
    public void Their_lesson_opens_the_clans_and_the_next_lesson_waits_until_they_are_closed()
    {
        var (host, clans) = Launch();
        host.Run(4);
        host.GoToBattle();
        host.Run(2);
        // Keeps two lessons: the one about clans, and the one that has to wait for it.
        host.SkipLessons(except: ["clans", "first loss"]);
        host.ReturnToCity();
        var lessons = host.Stage.Root.All<TutorialController>().Single();
        var world = host.Managers();
        // The lowest level at which the clans are open, so their lesson is due.
        world.Battles.Level = world.Config.data.clansUnlockLevel - 1;
        host.Run(1);

        host.Tap(lessons.All<Finger>().Single());
        // The lost life and the money make the other lesson due while the clans cover the town. It
        // must not be shown yet.
        world.Lives.Decrement();
        world.Shopping.AddMoney(1000);
        host.Run(2);
        Assert.True(clans.IsClansShowed);
        Assert.Null(lessons.Shown);

        // Escape may close just one page of the clans, so it is pressed up to three times. If they
        // were still open after that, the lesson below would be missing.
        for (var pages = 0; pages < 3 && clans.IsClansShowed; pages++)
        {
            host.PressKey(Key.Escape);
            host.Run(1);
        }

        Assert.Equal("TUTOR_DEATH", lessons.Shown?.Step.LocalizationKey);
        host.Close();
    }

    public void Dispose() => server.Dispose();

    /// <summary>
    /// Uses the test's own server unless another is given. The files are the same in both cases, so
    /// a player can be taken from one server to another.
    /// </summary>
    private (HeadlessHost Host, ClanCore Clans) Launch(TestServer? at = null)
    {
        var host = (at ?? server).NewHost(library, files);
        host.Play(new Game((at ?? server).Address));
        host.Run(0.5f);
        return (host, KRGC.Features.Clans()!.Core);
    }

    /// <summary>Signed in at first. Once signed out, the player cancels every new attempt.</summary>
    private sealed class Account : ISignIn
    {
        public bool IsSignedIn { get; set; } = true;

        /// <summary>
        /// Answers at once. A cancelled attempt is a failed reply and not an exception, so the game
        /// sees an ordinary refusal.
        /// </summary>
        public Task<Reply<string>> SignIn() =>
            Task.FromResult<Reply<string>>(IsSignedIn ? "Signed in" : new Failure(-1, "Authentication canceled"));
    }
}
