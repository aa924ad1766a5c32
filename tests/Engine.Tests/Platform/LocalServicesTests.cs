namespace Tarrowind.Engine.Tests.Platform;

public class LocalServicesTests
{
    /// <summary>
    /// The consumable can be sold again and again, the lasting product only once.
    /// </summary>
    private static readonly StoreProduct gems = new("gems", ProductKind.Consumable, "A bag of gems", 1.5m);
    private static readonly StoreProduct banner = new("banner", ProductKind.Lasting, "A red banner", 3);

    private readonly HeadlessHost host = new();
    private readonly List<string> heard = [];

    /// <summary>
    /// A known scheme alone isn't enough: "https:example.org; rm -rf ~" lacks the slashes before
    /// the host and is refused. A refusal is a false result, not an exception, and hands nothing to
    /// the system.
    /// </summary>
    [Theory]
    [InlineData("https://example.org/a?b=c", true)]
    [InlineData("http://example.org", true)]
    [InlineData("mailto:help@example.org?subject=Lost%20save", true)]
    [InlineData("file:///etc/passwd", false)]
    [InlineData("ssh://example.org", false)]
    [InlineData("https:example.org; rm -rf ~", false)]
    [InlineData("/usr/bin/true", false)]
    [InlineData("", false)]
    public void Only_web_and_mail_addresses_lead_out_of_the_game(string address, bool opens)
    {
        Assert.Equal(opens, host.Stage.Platform.Links.Open(address));
        Assert.Equal(opens ? 1 : 0, host.Opened.Count);
    }

    [Fact]
    public void A_paid_purchase_is_reported_after_every_start_until_it_is_confirmed()
    {
        var data = DataFolder.Temporary();
        var transaction = "";
        // Each round is a new start of the game on the same data. Only the first one buys. The
        // second hears of the purchase again because nobody confirmed it, confirms it, and so
        // leaves the third with nothing to hear.
        for (var start = 1; start <= 3; start++)
        {
            var game = new HeadlessHost(data: data);
            var store = game.Stage.Platform.Store;
            // Subscribed before Open, so that a purchase left over from an earlier start finds a
            // listener.
            store.Paid += purchase =>
            {
                heard.Add($"{purchase.Product} in start {start}");
                transaction = purchase.Transaction;
            };
            game.Await(store.Open([gems]));
            if (start == 1)
                store.Buy("gems");
            game.Run(0.1f);
            if (start == 2)
                store.Confirm(transaction);
        }

        Assert.Equal(["gems in start 1", "gems in start 2"], heard);
    }

    [Fact]
    public void Purchases_that_cannot_be_say_why_and_never_inside_the_call()
    {
        var store = new SandboxStore(DataFolder.Temporary());
        store.Paid += purchase => heard.Add($"{purchase.Product} paid");
        store.Failed += (product, fault) => heard.Add($"{product} {fault}");
        host.Await(store.Open([gems, banner]));

        store.Buy("banner");
        // Buy returns before any event is raised, so a caller can finish its own work first. The
        // outcome comes while the host runs.
        Assert.Empty(heard);
        host.Run(0.1f);
        // Three purchases wait at the same time and are reported in the order of the calls. The
        // first two fail on the store's own rules, the last on the answer of Ask.
        store.Buy("banner");
        store.Buy("moon");
        store.Ask = _ => Task.FromResult<PurchaseFault?>(PurchaseFault.Cancelled);
        store.Buy("gems");
        host.Run(0.1f);

        Assert.Equal(["banner paid", "banner AlreadyOwned", "moon Unavailable", "gems Cancelled"], heard);
    }

    [Fact]
    public void Nothing_is_sold_that_cannot_be_written_down()
    {
        var folder = DataFolder.Temporary();
        var store = new SandboxStore(folder);
        store.Paid += purchase => heard.Add($"{purchase.Product} paid");
        store.Failed += (product, fault) => heard.Add($"{product} {fault}");
        host.Await(store.Open([gems, banner]));

        // A folder in the place of the store's file makes the write fail, so the purchase is
        // declined. The second attempt shows that the failed one left no ownership behind, or it
        // would end as AlreadyOwned.
        var obstacle = Directory.CreateDirectory(Path.Combine(folder.Path, "store.json"));
        store.Buy("banner");
        host.Run(0.1f);
        obstacle.Delete();
        store.Buy("banner");
        host.Run(0.1f);

        Assert.Equal(["banner Declined", "banner paid"], heard);
    }

    [Fact]
    public void An_ad_is_shown_once_for_each_time_it_is_loaded()
    {
        var ads = host.Stage.Platform.Ads;
        host.Await(ads.Load(AdKind.Rewarded, "mine"));

        // Showing uses up the loaded ad. A second Show without a new Load gives a failed result.
        Assert.True(host.Await(ads.Show(AdKind.Rewarded, "mine")).Value.EarnedReward);
        Assert.False(ads.IsReady(AdKind.Rewarded, "mine"));
        Assert.False(host.Await(ads.Show(AdKind.Rewarded, "mine")).Succeeded);
    }

    [Fact]
    public void A_note_that_falls_due_while_the_game_is_minimised_calls_the_player()
    {
        var notifications = host.Stage.Platform.Notifications;
        notifications.Told += sent => heard.Add(sent.Notification.Title);
        var due = TimeProvider.System.GetUtcNow();
        notifications.Send(new LocalNotification("The mine is full", "Fetch your gold", due), "mine");
        notifications.Send(new LocalNotification("The archers miss you", "Come back", due.AddDays(1)), "absence");
        // Send returns the note's number, which Cancel takes. This note is due as well and would
        // be heard if it were still waiting.
        notifications.Cancel(notifications.Send(new LocalNotification("Never mind", "", due), "mine"));

        host.Pause(60);
        // The second pause shows that a note once told isn't told again.
        host.Pause(60);

        Assert.Equal(["The mine is full"], heard);
        Assert.Equal("The mine is full", host.Call);
    }

    /// <summary>
    /// After 60 seconds the notes at 20 and 50 are due, and both are told by due time although they
    /// were sent the other way round. Eight days are 691200 seconds, so all four are due, and only
    /// the latest, at 604800, is told.
    /// </summary>
    [Theory]
    [InlineData(60, "Mine 1;Mine 2")]
    [InlineData(8 * 24 * 3600, "A week")]
    public void A_machine_that_wakes_up_tells_only_the_latest_note_and_others_all_come_in_time(int asleep, string told)
    {
        var notifications = host.Stage.Platform.Notifications;
        notifications.Told += sent => heard.Add(sent.Notification.Title);
        var now = host.Stage.Platform.Date.GetUtcNow();
        foreach (var (title, seconds) in new[] { ("A week", 604800), ("A day", 86400), ("Mine 2", 50), ("Mine 1", 20) })
            notifications.Send(new LocalNotification(title, "", now.AddSeconds(seconds)), "");

        host.Pause(asleep);
        host.Run(1);

        Assert.Equal(told, string.Join(';', heard));
    }

    [Fact]
    public void While_the_game_is_closed_the_desktop_has_its_notes_and_one_of_them_can_open_it()
    {
        var data = DataFolder.Temporary();
        var desktop = new Desktop();
        var game = Open(null);
        var due = game.Platform.Date.GetUtcNow().AddHours(1);
        game.Platform.Notifications.Send(new LocalNotification("The mine is full", "", due), "mine");
        var followed = game.Platform.Notifications.Send(
            new LocalNotification("The archers miss you", "", due.AddDays(1)), "absence");
        // The running game tells its notes itself. Only End hands them to the desktop, or the
        // player would be called twice.
        Assert.Empty(desktop.Scheduled);

        game.End();
        Assert.Equal(
            ["The mine is full", "The archers miss you"], desktop.Scheduled.Select(static sent => sent.Notification.Title));

        // The new start takes back the notes that it will tell itself and finds the one that
        // opened it by its number.
        game = Open(followed);
        Assert.Equal("The archers miss you", game.Platform.Notifications.OpenedThrough?.Notification.Title);
        // The entry that started the game isn't removed: the game may run as that entry's process, and would end with it.
        Assert.Equal([followed], desktop.Scheduled.Select(static sent => sent.Id));

        Stage Open(int? notification)
        {
            var stage = new HeadlessHost(data: data).Stage;
            // Both starts share this desktop, just as the system's list outlives a game. It is set
            // before the test sends or reads any note.
            stage.Platform.Scheduler = desktop;
            stage.Platform.OpeningNotification = notification;
            return stage;
        }
    }

    private sealed class Desktop : IScheduler
    {
        public List<ScheduledNotification> Scheduled { get; } = [];

        public void Add(ScheduledNotification notification) => Scheduled.Add(notification);

        public void Remove(IEnumerable<ScheduledNotification> notifications) => Scheduled.RemoveAll(notifications.Contains);
    }
}
