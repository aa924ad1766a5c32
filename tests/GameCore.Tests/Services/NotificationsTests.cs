/*
 * Tests local and push notifications with two fakes: Centre, which records what the system is told
 * to send, and Push, a remote module that offers tokens, topics, permission and save data. The
 * constructor puts Centre in place before any game starts, and a test then starts the game in the
 * operating mode it needs. The mode decides when a scheduled notification reaches Centre: at once,
 * or only when Host.Pause makes the player leave. Tests therefore compare centre.Sent with the
 * manager's own pending list.
 */
using Tarrowind.GameCore.Services.Notifications;

namespace Tarrowind.GameCore.Tests.Services;

public class NotificationsTests
{
    private readonly TestServices game = new();
    private readonly Centre centre = new();

    public NotificationsTests() => game.Platform.Notifications = centre;

    private static LocalNotificationsFeature Local => KRGC.Features.LocalNotifications()!;

    /// <summary>
    /// In the first row 10 moves to 120, and 60 and 61 follow at steps of 300 seconds. In the
    /// second, 3610 is too close to 3600 and moves to 3900. In the third, the one due in 1 second
    /// is not sent and 500 keeps its time.
    /// </summary>
    [Theory]
    [InlineData(new[] { 61, 10, 60 }, "120:1 420:2 720:3")]
    [InlineData(new[] { 3600, 3610 }, "3600:1 3900:2")]
    [InlineData(new[] { 1, 500 }, "500:1")]
    public void Queued_notifications_are_spaced_and_numbered_when_the_player_leaves(int[] dueIn, string sent)
    {
        Start(OperatingMode.QueueAndClear);
        var now = game.Platform.Date.GetUtcNow();
        foreach (var seconds in dueIn)
            Schedule(seconds);
        // In a queue mode nothing goes to the system while the player is in the game.
        Assert.Empty(centre.Sent);

        game.Host.Pause(0);

        Assert.Equal(sent, string.Join(' ', centre.Sent.OrderBy(static notification => notification.Due)
            .Select(notification => $"{(notification.Due - now).TotalSeconds:0}:{notification.Number}")));
    }

    /// <summary>
    /// The first row leaves the file as written and finds the notification; the others overwrite it
    /// with unreadable contents and must end in an empty list, not an exception.
    /// </summary>
    [Theory]
    [InlineData(null, 1)]
    [InlineData(new byte[] { 0, 255, 255, 255, 127 }, 0)]
    [InlineData(new byte[] { 0, 1, 0, 0, 0, 0, 200, 200, 200, 200, 200, 0, 0, 0, 0, 0, 0, 0, 0 }, 0)]
    public void A_mode_that_does_not_clear_finds_its_notifications_again_unless_their_file_is_damaged(byte[]? file, int found)
    {
        Start(OperatingMode.NoQueue);
        Schedule(500);
        // Backgrounding writes the file and foregrounding reads it, so the damage has to be done
        // between the two calls.
        Local.Manager.OnBackgrounding();
        if (file != null)
            game.Platform.Folder.Write("notifications.bin", file);

        Local.Manager.OnForegrounding();

        // The umlaut in the title shows that text beyond ASCII comes back from the file unchanged.
        Assert.Equal(Enumerable.Repeat<(int?, string?)>((1, "Überfall"), found),
            Local.Manager.PendingNotifications.Select(static entry => (entry.Notification.Id, entry.Notification.Title)));
    }

    [Fact]
    public void A_cancelled_notification_is_never_sent_and_a_dismissed_one_is_only_taken_off_the_screen()
    {
        Start(OperatingMode.Queue);
        Schedule(500);
        Schedule(900);
        // Copied to a list first, because cancelling changes the pending notifications that the
        // query reads.
        var ids = Local.Manager.PendingNotifications.Select(static entry => entry.Notification.Id!.Value).ToList();
        var later = game.Platform.Date.GetUtcNow().AddSeconds(900);

        Local.Manager.CancelNotification(ids[0]);
        Local.Manager.DismissNotification(ids[1]);
        game.Host.Pause(0);

        // Only the one due in 900 seconds is sent, so dismissing it did not take it out of the
        // queue.
        Assert.Equal(later, Assert.Single(centre.Sent).Due);
    }

    [Fact]
    public void Only_the_player_undoes_their_refusal()
    {
        Start(OperatingMode.ClearOnForegrounding);
        Local.Available = false;

        // This save is from before the refusal. Loading it must not allow notifications again.
        Local.PrepareFromSave(JSONNode.Parse("""{"authrzd":true}"""));
        Assert.False(Local.Available);
        Local.EnableLocalNotification(isShowSettings: true);
        Assert.True(Local.Available);
    }

    [Fact]
    public void A_push_module_is_asked_for_what_it_offers_and_each_opening_notification_is_reported_once()
    {
        // Only the second module takes subscriptions, so topics must go there, although the first
        // is asked for the token.
        var first = new Push("first");
        var second = new Push("second") { SubscriptionEnabled = true };
        game.Config = game.Config with
        {
            RemoteNotifications = new() { Enabled = true, ModuleConfigs = [new(first), new(second)] },
        };
        // Set before the start, as it is the notification through which the game was opened.
        centre.OpenedThrough = new ScheduledNotification(7, "", new LocalNotification("", "", default) { Data = """{"a":2}""" });
        Start(OperatingMode.ClearOnForegrounding);
        var remote = KRGC.Features.RemoteNotifications()!;
        List<string> heard = [];

        heard.Add(game.Host.Await(remote.GetToken()).Value!);
        remote.SubscribeToTopic("news").Forget();
        remote.SubscribeToTopic("sales").Forget();
        remote.UnsubscribeFromTopic("news").Forget();
        // The save knows only the second module, so the first keeps its initial 0 in the data
        // generated below.
        remote.PrepareFromSave(JSONNode.Parse("""{"second":5}"""));
        // Attached after the start and still told of the opening notification, which is reported
        // no earlier than the pause below.
        Local.NotificationResponder.OnNotificationResponded += data => heard.Add($"{data.Id} {data.Data}");
        game.Host.Pause(1);
        second.LastReceivedNotificationData = new NotificationData("[]", "push");
        game.Host.Run(1);

        // The number 2 arrives as the text "2", and data that is an array and not an object
        // arrives as an empty set. One entry for each notification shows that neither is repeated
        // in later frames.
        Assert.Equal(["token of first", """7 {"a":"2"}""", "push {}"], heard);
        Assert.Equal(("", "sales"), (string.Concat(first.Topics), string.Concat(second.Topics)));
        Assert.Equal("""{"first":0,"second":5}""", remote.GenerateSaveData().ToString());
    }

    [Fact]
    public void A_refreshed_token_is_passed_on_and_each_module_that_needs_a_permission_asks_for_it()
    {
        var first = new Push("first");
        var second = new Push("second");
        game.Config = game.Config with
        {
            RemoteNotifications = new()
            {
                Enabled = true,
                ModuleConfigs = [new PushServiceModuleConfig(first, true, false), new(second)],
            },
        };
        game.Start();
        var remote = KRGC.Features.RemoteNotifications()!;
        List<string> heard = [];
        remote.OnTokenUpdated += heard.Add;

        remote.TryRefreshToken();
        Assert.True(game.Host.Await(remote.RequestAuthorization(isShowSettings: false)).Succeeded);

        // Both modules can provide tokens, but only the first one's is passed on.
        Assert.Equal(["token of first"], heard);
        // Both are asked once, even though each already says it has permission.
        Assert.Equal((1, 1), (first.PermissionRequests, second.PermissionRequests));
    }

    [Fact]
    public void Push_notifications_without_a_module_stop_the_start()
    {
        game.Config = game.Config with { RemoteNotifications = new() { Enabled = true } };

        // Begin and not Start, since this start is expected to end at the error screen.
        game.Begin();
        game.Host.Run(1);

        Assert.True(game.Shows(Texts.KrgcInitErrorTitle));
    }

    [Fact]
    public void A_notification_leaves_the_list_when_its_time_passes_in_the_queue_or_it_is_delivered()
    {
        Start(OperatingMode.Queue);
        List<string> heard = [];
        Local.Manager.LocalNotificationExpired += _ => heard.Add("expired");
        Local.Manager.LocalNotificationDelivered += _ => heard.Add("delivered");
        Schedule(5);
        Schedule(900);

        // Six seconds take the first notification past its time while it is still queued; the one
        // due in 900 stays and is the single entry used below.
        game.Host.Run(6);
        // The id alone ties this message to the pending entry, as the title and time are left
        // blank.
        centre.Tell(new ScheduledNotification(
            Local.Manager.PendingNotifications.Single().Notification.Id!.Value, "", new("", "", default)));

        Assert.Equal(["expired", "delivered"], heard);
        Assert.Empty(Local.Manager.PendingNotifications);
    }

    [Fact]
    public void Icons_and_data_go_with_a_notification()
    {
        // This mode sends at once, so the result can be checked without the player leaving.
        Start(OperatingMode.NoQueue);
        var notification = Local.CreateNotification();
        notification.SmallIcon = "small";
        notification.LargeIcon = "large";
        notification.Data = new NotificationUserData("""{"wave":"7"}""");

        Local.ScheduleNotification(notification);

        var sent = Assert.Single(centre.Sent);
        Assert.Equal(("small", "large", """{"wave":"7"}"""), (sent.SmallIcon, sent.LargeIcon, sent.Data));
    }

    private void Start(OperatingMode mode)
    {
        game.Config = game.Config with { LocalNotifications = new() { Mode = mode } };
        game.Start();
    }

    private void Schedule(int inSeconds)
    {
        var notification = Local.CreateNotification();
        notification.Title = "Überfall";
        // Without a number of its own, the notification leaves the numbering to the queue.
        notification.BadgeNumber = null;
        // The test platform's clock is the base, so due times do not depend on the real time at
        // which the tests run.
        notification.DeliveryTime = game.Platform.Date.GetUtcNow().AddSeconds(inSeconds).LocalDateTime;
        Local.ScheduleNotification(notification);
    }

    private sealed class Centre : INotifications
    {
        public event Action<ScheduledNotification>? Told;

        public List<LocalNotification> Sent { get; } = [];

        public ScheduledNotification? OpenedThrough { get; set; }

        public void Tell(ScheduledNotification notification) => Told?.Invoke(notification);

        public void AddChannel(string id, string name, string description) { }

        /// <summary>
        /// Keeps a given id and otherwise uses the running count, so the first gets 1 and the
        /// second 2.
        /// </summary>
        public int Send(LocalNotification notification, string channel, int? id = null)
        {
            Sent.Add(notification);
            return id ?? Sent.Count;
        }

        /// <summary>
        /// Removes nothing from Sent, so a cancelled notification is missing there only if it was
        /// never sent.
        /// </summary>
        public void Cancel(int? id = null) { }

        public void Dismiss(int? id = null) { }
    }

    /// <summary>
    /// One object is both the factory and the module it creates, so a test can inspect the instance
    /// the framework works with.
    /// </summary>
    private sealed class Push(string name)
        : IRemoteNotificationsModuleFactory, IRemoteNotificationsModule, INotificationTokenProvider, INotificationDataProvider,
            INotificationTopicSubscribable, IRequiresNotificationPermission, ISaveableModule
    {
        private JSONNode kept = 0;

        public event Action<string>? OnTokenUpdated;

        public bool TokenProvisionEnabled => true;

        public bool HasPermission => true;

        public int PermissionRequests { get; private set; }

        public bool SubscriptionEnabled { get; init; }

        public List<string> Topics { get; } = [];

        public NotificationData? LastReceivedNotificationData { get; set; }

        public string SaveKey => name;

        public IRemoteNotificationsModule CreateModule() => this;

        public void Initialize() { }

        public Task<Reply<string>> GetToken()
        {
            // The token goes out by the event as well as by the result, so a refresh that ignores
            // the result still reaches listeners.
            OnTokenUpdated?.Invoke($"token of {name}");
            return Task.FromResult<Reply<string>>($"token of {name}");
        }

        public Task<Reply<Null>> RequestPermission(bool openSettings)
        {
            PermissionRequests++;
            return Task.FromResult<Reply<Null>>(Null.Value);
        }

        public Task SubscribeAsync(string topic)
        {
            Topics.Add(topic);
            return Task.CompletedTask;
        }

        public Task UnsubscribeAsync(string topic)
        {
            Topics.Remove(topic);
            return Task.CompletedTask;
        }

        public JSONNode GenerateData() => kept;

        public void UpdateWithData(JSONNode node) => kept = node;
    }
}
