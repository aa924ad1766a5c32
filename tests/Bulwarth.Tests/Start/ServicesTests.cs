/*
 * Brings the game to the points where it deals with ads, reports, consent, reminders and web
 * pages, and checks what the player gets and what is recorded. `ToBonusPage` jumps straight into a
 * battle of a given wave, while `Enter` comes from the opening picture of a game that is already
 * shown. In both cases `Decide` settles the battle by emptying the health of one side. Results are
 * read from the running game and from the player's folder, where `Events` finds the reports and
 * `Scheduled` the pending notifications. Tests that need a server make their own and replace
 * `host` with one bound to it.
 */
using Tarrowind.Bulwarth.City.UI.Controllers.Screens;
using Tarrowind.Bulwarth.World.Ads;
using Tarrowind.GameCore.Services;
using Tarrowind.GameCore.Services.Ads;
using Tarrowind.GameCore.Ui.Settings;

namespace Tarrowind.Bulwarth.Tests.Start;

/// <summary>Ads, analytics, consent and notifications in the real game.</summary>
public class ServicesTests
{
    private static readonly Library library = new(Library.Folder, DeviceScreen.SmallestStep);

    private readonly DataFolder player = DataFolder.Temporary();
    private HeadlessHost host;

    public ServicesTests() => host = new HeadlessHost(library, data: player);

    private BattleSession Battle => host.Stage.Root.All<BattleScene>().Single().Battle;

    private WorldManagers World => host.Managers();

    /// <summary>
    /// Reads the folder afresh at each use, so a list kept from an earlier moment does not change
    /// with it. Having nothing to read counts as nothing scheduled.
    /// </summary>
    private List<ScheduledNotification> Scheduled => player.ReadJson<List<ScheduledNotification>>("notes.json") ?? [];

    [Theory]
    [InlineData(10, true, false)]
    [InlineData(11, true, true)]
    [InlineData(10, false, false)]
    [InlineData(11, false, true)]
    public void The_bonus_is_a_gift_up_to_wave_ten_and_needs_an_ad_from_then_on(int wave, bool isWon, bool needsAd)
    {
        ToBonusPage(wave, isWon);

        // One of the two offers must be shown, never both or neither.
        Assert.Equal((needsAd, !needsAd), (host.Shows(Texts.BattleRewardWatchAd), host.Shows(Texts.BattleRewardFreeBonus)));
    }

    [Theory]
    [InlineData(true, "ads_rew_view ads_view")]
    [InlineData(false, "ads_rew_skip")]
    public void A_watched_ad_pays_the_bonus_once_and_a_skipped_one_goes_on_without_it(bool isWatched, string events)
    {
        host.Play(new Game());
        Enter();
        // The level counts from zero, so 10 stands for wave eleven, the first whose bonus needs an
        // ad.
        World.Battles.Level = 10;
        Decide(isWon: true);
        host.Tap(Texts.BattleRewardContinue);
        host.Run(2);
        // Measured on the bonus page, so that the difference at the end is the bonus alone.
        var gold = World.Shopping.State.Money;
        var bonus = Battle.State.battleReward.bonusMoney;
        Assert.Equal(0, Heap.LeftBy(host.NextFrame));

        var button = host.Stage.Root.All<AdsWatchButton>().Single();
        // The second tap falls on a button already used. It must lead neither to another ad nor to
        // another payment, as the single request among the events shows.
        host.Tap(button);
        host.Tap(button);
        // The ad is left with the back key in both cases. A second past its end it counts as
        // watched; after one second it counts as skipped.
        host.Run(isWatched ? SampleAd.Seconds + 1 : 1);
        host.PressKey(Key.Escape);
        host.Run(1);
        host.Tap(Texts.BattleRewardTake);
        host.Run(6);

        Assert.Equal(gold + (isWatched ? bonus : 0), World.Shopping.State.Money);
        Assert.Single(host.Stage.Root.All<CitySceneController>());
        Assert.Equal(["completed_wave", "ads_rew_request", "ads_rew_start", .. events.Split(' ')],
            Events().Select(static line => line["name"].Text!)
                .Where(static name => name.StartsWith("ads") || name.EndsWith("wave")));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Closing_the_window_on_an_ad_pays_if_it_was_watched_to_its_end(bool isWatched)
    {
        ToBonusPage(wave: 11, isWon: true);
        var gold = World.Shopping.State.Money;
        var bonus = Battle.State.battleReward.bonusMoney;
        host.Tap(Texts.BattleRewardWatchAd);
        host.Run(isWatched ? SampleAd.Seconds + 1 : 1);

        host.Close();

        // The managers of the closed host still answer, so this shows what closing itself has
        // paid.
        Assert.Equal(gold + (isWatched ? bonus : 0), World.Shopping.State.Money);
    }

    [Fact]
    public void The_samples_praise_the_other_games_in_turn()
    {
        using var server = new TestServer();
        host = server.NewHost(library, player);
        host.Play(new Game(server.Address));
        var others = KRGC.Features.AllFeatures.OfType<IOtherGames>().Single();
        var games = host.Await(others.Load()).Value!;

        // The server's titles also name the maker, which the game cuts off to save room.
        Assert.Equal(["Woolly Voyage", "Lantern Hollow", "Owl Courier"], games.Select(static game => game.Name));
        // Appending the first game makes four ads for three games, so the fourth has to come round
        // to the first again.
        foreach (var game in games.Append(games[0]))
        {
            host.Await(others.LoadIcon(game));
            ((LocalAds)host.Stage.Platform.Ads).Watch(AdKind.Interstitial);
            host.Run(1);
            Assert.True(host.Shows(game.Name));
            host.PressKey(Key.Escape);
            host.Run(1);
        }
    }

    [Fact]
    public void An_ad_that_fails_leaves_the_page_as_it_is()
    {
        ToBonusPage(wave: 11, isWon: true);
        ((LocalAds)host.Stage.Platform.Ads).Watch = static _ => throw new IOException("No display");

        host.Tap(Texts.BattleRewardWatchAd);
        host.Run(1);

        // The offer stays beside the message that there is no ad, and the bonus remains untaken.
        Assert.Equal((true, true), (host.Shows(Texts.BattleRewardWatchAd), host.Shows(Texts.BattleRewardNoAds)));
        Assert.False(Battle.State.battleReward.tookBonus);
    }

    [Theory]
    [InlineData("DE", true)]
    [InlineData("US", false)]
    public void A_first_session_begins_with_the_consent_where_it_is_needed_and_is_reported_to_its_end(
        string country, bool isAsked)
    {
        using var server = new TestServer(settings => settings with { Country = country });
        host = server.NewHost(library, player);
        var controller = host.Show(new Game(server.Address)).Get<AppController>()!;
        host.Run(2);
        // Where consent is needed, the game must not finish starting before the answer; elsewhere
        // it must be ready without asking.
        Assert.Equal((isAsked, !isAsked), (host.Shows(Texts.KrgcUiGdprSignUp), controller.IsInitialized));
        if (isAsked)
            host.Tap(Texts.KrgcUiGdprSignUp);
        Enter();
        Decide(isWon: true);
        // Closing ends the session, and with it comes the last of the three events expected below.
        host.Close();

        // Keeps just these three kinds, so that other events in between do not disturb the order
        // that is compared.
        var events = Events().FindAll(static line => line["name"].Text is "Post install" or "completed_wave" or "session");
        Assert.Equal(["Post install", "completed_wave", "session"], events.Select(static line => line["name"].Text));
        var wave = events[1]["parameters"];
        Assert.Equal(["player_id", "config_version", "wave_1"], wave.Names);
        Assert.Equal(["win", "upgrades", "hp", "session", "day"], wave["wave_1"].Names);

        host = server.NewHost(library, player);
        host.Play(new Game(server.Address));
        // The server has seen both starts, so a single request means that the second did not ask
        // for the country again.
        Assert.Single(server.Requests.Paths, static path => path.StartsWith("/geo"));
    }

    [Fact]
    public void Time_spent_minimised_does_not_count_as_watching_an_ad()
    {
        ToBonusPage(wave: 11, isWon: true);
        host.Tap(Texts.BattleRewardWatchAd);

        // A hundred seconds away, then one in front of the ad: it must still be running, with the
        // game's clock and sound stopped, and the back key must count as skipping it.
        host.Pause(100);
        host.Run(1);
        Assert.Equal((0f, true), (host.Stage.Clock.Scale, host.Stage.Sound.IsPaused));
        host.PressKey(Key.Escape);
        host.Run(1);

        Assert.Equal((1f, false), (host.Stage.Clock.Scale, host.Stage.Sound.IsPaused));
        Assert.False(Battle.State.battleReward.tookBonus);
    }

    [Fact]
    public void Attempts_at_a_wave_are_counted_across_starts_until_it_is_won()
    {
        // Needs no host: each `Load` builds new managers over the same saves, as a restart would.
        var saves = new SavesInMemory();
        var analytics = Load();
        analytics.WaveEnded(BattleResult.Lose, 1, 0);
        analytics.WaveEnded(BattleResult.Quit, 1, 0);
        // Without saving here, the managers loaded next would know nothing of the two attempts.
        saves.Save(SavePriority.Default);

        analytics = Load();
        // One for the attempt to come and two for the lost and the abandoned battle make 3; the
        // victory sets the count back to 1.
        Assert.Equal(3, analytics.AttemptsToWin);
        analytics.WaveEnded(BattleResult.Win, 1, 5);
        Assert.Equal(1, analytics.AttemptsToWin);

        AnalyticsManager Load() => new WorldManagers(TestConfiguration.Load(), saves).Analytics;
    }

    [Fact]
    public void Leaving_schedules_reminders_and_the_full_mine_unless_they_are_switched_off()
    {
        host.Play(new Game());
        Enter();
        World.Battles.Level = 15;
        // Empties the mine, so that there is a time left until it is full.
        World.Mines.Take(1, multiplier: 1);
        host.Run(10);
        var now = host.Stage.Platform.Date.GetUtcNow();
        var toFill = World.Mines.Fill(1).SecondsToFill;
        List<ScheduledNotification> whileAway = [];
        string? call = null;
        // The numbers order the listeners around the game's own: on return this one sees the call
        // before the game has used it up, and on leaving the other sees the notifications after
        // the game has scheduled them.
        host.Stage.Application.Listen(-100, resumed: () => call = host.Call);
        host.Stage.Application.Listen(100, paused: () => whileAway = Scheduled);

        host.Pause((float)toFill);
        // Three reminders are due after 1, 3 and 7 days. The one for the mine comes 10 seconds
        // before it is full, so it has gone off by the end of this pause. A second of difference
        // is tolerated.
        Assert.Equal([86400, 259200, 604800, toFill - 10], whileAway.Select(sent => (sent.Notification.Due - now).TotalSeconds),
            static (expected, seconds) => Math.Abs(expected - seconds) <= 1);
        Assert.Equal(("The gold mine is full!", null), (call, host.Call));
        Assert.Empty(Scheduled);

        KRGC.Features.LocalNotifications()!.Available = false;
        // A second pause runs the listener again, which overwrites `whileAway` with what is
        // scheduled now.
        host.Pause(1);
        Assert.Empty(whileAway);
    }

    [Fact]
    public void Without_a_server_its_pages_are_not_opened_and_a_banner_says_so()
    {
        // Shows the city without a test server, so there is no address from which the terms could
        // be opened.
        host.Show(Scenes.City(wave: 5, seed: 1));
        host.Run(2);
        var screens = host.Stage.Root.All<CityView>().Single().Screens;
        screens.ShowStoreScreen();
        screens.Store.OnButtonClicked(TabType.Subscription);

        host.Answer(Texts.StoreTerms);

        Assert.Empty(host.Opened);
        Assert.True(host.Shows(Texts.KrgcUiLinkRefused));
    }

    /// <summary>
    /// Expects a game that is already shown and still at its opening picture.
    /// </summary>
    private void Enter()
    {
        host.Run(1);
        host.Tap(host.Stage.Root.All<BattleButton>().Single());
        host.Run(3);
        host.SkipLessons();
    }

    private void ToBonusPage(int wave, bool isWon)
    {
        host.Show(Scenes.Battle(wave, seed: 1));
        host.Run(2);
        // The tasks are not shown at each wave, so they are closed only if they are there, before
        // the battle is decided.
        if (host.Shows(Texts.BattleTasksClose))
            host.Tap(Texts.BattleTasksClose);
        Decide(isWon);
        host.Tap(Texts.BattleRewardContinue);
        host.Run(2);
    }

    /// <summary>
    /// Empties the health of the enemies for a victory or of the walls for a defeat. The check at
    /// the end stops a test whose battle went the other way before it can compare rewards.
    /// </summary>
    private void Decide(bool isWon)
    {
        Filter fallen = isWon ? Battle.World.Filter<Enemy>() : Battle.World.Filter<Wall>();
        foreach (var entity in fallen)
            Battle.World.Get<Health>(entity).currentAmount = 0;
        host.Run(7);
        Assert.Equal(isWon, Battle.State.battleWon.Value);
    }

    /// <summary>
    /// One JSON object stands on each line, in the order of reporting, which the tests rely on.
    /// </summary>
    private List<JSONNode> Events() =>
        [.. File.ReadLines(Path.Combine(player.Path, "reports", "profile.jsonl")).Select(JSONNode.Parse)];
}
