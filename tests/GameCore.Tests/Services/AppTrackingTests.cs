/*
 * Runs the tracking-permission feature inside a started test game and checks the outcomes,
 * analytics events and save data it produces. A test chooses a provider that plays the system's
 * part, writes the parameters file, starts the game and only then uses Feature, which looks the
 * feature up in the static KRGC.Features. Phone keeps a changeable status, so an answer given in
 * the prompt or the settings shows in later queries. Links is an attribution source whose links
 * can become known while the game runs.
 */
using Tarrowind.GameCore.Adapters.AppTracking;
using Tarrowind.GameCore.Features.AppTracking;
using Outcome = Tarrowind.GameCore.Features.AppTracking.AppTrackingAlertRequestStatus;
using Status = Tarrowind.GameCore.Adapters.AppTracking.AppTrackingStatus;

namespace Tarrowind.GameCore.Tests.Services;

public class AppTrackingTests
{
    private const string Parameters = "app_tracking_params.json";

    private readonly TestServices game = new();

    private static AppTrackingFeature Feature => KRGC.Features.AppTracking();

    [Fact]
    public void A_desktop_asks_nothing_and_reports_the_lack_of_an_identifier_once()
    {
        game.With(Parameters, """{"enabled":true,"request_on_init":true,"version":"v2"}""").Start(connects: false);
        Assert.Equal(["has_advertising_id v2 0 False 0 0 False 1"], game.Heard.Events);
        Feature.GenerateSaveData();

        // The second game gets the data folder of the first, so its empty event list shows that
        // the report is not repeated on a later start.
        Assert.Empty(new TestServices(data: game.Platform.Folder).Start(connects: false).Heard.Events);
    }

    [Theory]
    [InlineData(Status.Undefined, false, Status.Authorized, Outcome.AppTrackingDecisionDelayed, "alert_view alert_delayed")]
    [InlineData(Status.Undefined, true, Status.Authorized, Outcome.AppTrackingAuthorized,
        "alert_view alert_allowed system_alert_allowed")]
    [InlineData(Status.Undefined, true, Status.Denied, Outcome.AppTrackingDenied, "alert_view alert_allowed system_alert_denied")]
    [InlineData(Status.Denied, true, Status.Authorized, Outcome.AppTrackingAuthorizedAfterSettings,
        "alert_view alert_allowed settings_allowed")]
    [InlineData(Status.Denied, true, Status.Denied, Outcome.AppTrackingDeniedAfterSettings,
        "alert_view alert_allowed settings_denied")]
    public void The_alert_leads_to_the_prompt_or_the_settings_and_does_not_come_again_soon(
        Status before, bool agrees, Status answer, Outcome outcome, string events)
    {
        // The 100 between alerts is what makes the second attempt at the end of this test come too
        // early.
        Start(new Phone(before, answer), """{"enabled":true,"time_between_alerts":100}""");
        game.Host.Run(2);

        // The task is kept and not awaited here, because the tap on the next line is what lets it
        // finish.
        var attempt = Feature.TryToRequestAppTrackingAuthorization();
        game.Tap(agrees ? Texts.KrgcUiTrackingAllow : Texts.KrgcUiTrackingNotNow);

        Assert.Equal(outcome, game.Host.Await(attempt));
        Assert.True(outcome.DisabledOrUserDecision());
        // The settings control is expected only where the player agreed and still ended up denied,
        // which is the third and the fifth row.
        Assert.Equal(agrees && answer == Status.Denied, game.Host.Await(Feature.GetSettingsControlEnableStatus()));
        // The advertising id event is filtered out because it does not belong to the alert. The
        // names in the row lack the common prefix, so "alert_view" stands for
        // "app_tracking_alert_view".
        Assert.Equal(events.Split(' ').Select(static name => "app_tracking_" + name),
            game.Heard.Names.Where(static name => name != "has_advertising_id"));
        Assert.Equal(Outcome.NotEnoughTimePassedFromPreviousAttempt, Attempt());
        // A count of 1 after two attempts shows that the refused one did not open the alert again.
        Assert.Equal(1, Feature.GenerateSaveData()["alrt_vw_cnt"].AsInt());
    }

    /// <summary>
    /// Rows with several limits fix the order of the checks: with online and offline time both at
    /// 50 the online one is reported, with offline and session time both at 50 the offline one.
    /// </summary>
    [Theory]
    [InlineData("{}", Outcome.Disabled)]
    [InlineData("""{"enabled":true,"min_online_time":50,"min_offline_time":50}""", Outcome.NotEnoughOnlineTime)]
    [InlineData("""{"enabled":true,"min_offline_time":50,"min_session_time":50}""", Outcome.NotEnoughOfflineTime)]
    [InlineData("""{"enabled":true,"min_session_time":50}""", Outcome.NotEnoughSessionTime)]
    [InlineData("""{"enabled":true,"skip_game_alert":true}""", Outcome.AppTrackingAuthorized)]
    public void The_parameters_can_settle_an_attempt_without_the_alert(string parameters, Outcome outcome)
    {
        Start(new AppTrackingEditorProvider(), parameters);

        Assert.Equal(outcome, Attempt());
        // A time limit is no decision, so the three NotEnough outcomes must give false here.
        Assert.Equal(outcome is Outcome.Disabled or Outcome.AppTrackingAuthorized, outcome.DisabledOrUserDecision());
    }

    [Fact]
    public void A_question_at_the_start_holds_it_until_the_player_has_answered()
    {
        game.Config = game.Config with { AppTracking = new() { Provider = static _ => new AppTrackingEditorProvider() } };
        // Begin is used in place of the Start helper because this start has to stay unfinished
        // until the tap. Only 8 seconds are run against a minimum online time of 50, so that limit
        // does not hold back the question at the start.
        var started = game.With(Parameters, """{"enabled":true,"request_on_init":true,"min_online_time":50}""").Begin();
        game.Host.Run(8);
        Assert.False(started.IsCompleted);

        game.Tap(Texts.KrgcUiTrackingAllow);

        Assert.True(started.IsCompleted);
    }

    [Fact]
    public void Patches_apply_to_the_file_and_a_wrong_one_changes_nothing()
    {
        // The restricted status tells the two cases apart: an enabled feature answers
        // AppTrackingRestricted, a disabled one Disabled.
        Start(new Phone(Status.Restricted, Status.Restricted), """{"enabled":false,"version":"1"}""");

        Assert.True(Feature.ApplyConfigurationPatch(JSONNode.Parse("""[{"op":"replace","path":"/enabled","value":true}]""")));
        Assert.False(Feature.ApplyConfigurationPatch(JSONNode.Parse("""[{"op":"remove","path":"/nothing"}]""")));
        // Still restricted and not disabled, so the failed patch has left the earlier one in
        // force.
        Assert.Equal(Outcome.AppTrackingRestricted, Attempt());
        Assert.True(Feature.ApplyConfigurationPatch(JSONNode.Parse("""[{"op":"replace","path":"/version","value":"2"}]""")));
        // The version patch was applied to the file's own text, where enabled is false. Had it
        // been added to the first patch, the outcome would be AppTrackingRestricted again.
        Assert.Equal(Outcome.Disabled, Attempt());
    }

    [Fact]
    public void Links_that_are_known_only_once_tracking_is_allowed_reach_the_profile_then()
    {
        var links = new Links();
        game.Config = game.Config with
        {
            Analytics = new(),
            AppTracking = new() { Provider = static _ => new AppTrackingEditorProvider(), AttributionProviders = [links] },
        };
        game.With(Parameters, """{"enabled":true,"skip_game_alert":true,"repeat_attribution_check":true}""").Start();
        // The links appear only after the start, so the attempt below has to lead to a repeated
        // check for them to reach the profile.
        links.AreKnown = true;

        Attempt();
        game.Host.Close();

        Assert.Equal(
            ["referral_link https://ad.example/7", "open_link bulwarth://gift"],
            game.Lines("profile").Where(static line => line.Contains("_link ")));
    }

    private void Start(AppTrackingProvider provider, string parameters)
    {
        game.Config = game.Config with { AppTracking = new() { Provider = _ => provider } };
        game.With(Parameters, parameters).Start();
    }

    /// <summary>
    /// Suits attempts that end by themselves. One that opens the alert needs a tap between the call
    /// and the wait.
    /// </summary>
    private Outcome Attempt() => game.Host.Await(Feature.TryToRequestAppTrackingAuthorization());

    /// <param name="answer">What the player chooses in the system's prompt or settings.</param>
    private sealed class Phone(Status status, Status answer) : AppTrackingProvider
    {
        public override Task<Reply<Status>> GetAppTrackingStatusAsync() => Task.FromResult<Reply<Status>>(status);

        public override Task<Reply<string>> GetAdvertisingIdAsync() =>
            Task.FromResult<Reply<string>>(status.CanRequestAdvertisingId() ? "an-id" : "");

        /// <summary>
        /// The assignment stores the answer and also returns it, so later status queries and the
        /// advertising id follow the player's choice.
        /// </summary>
        public override Task<Reply<Status>> RequestAppTrackingAuthorizationAsync() =>
            Task.FromResult<Reply<Status>>(status = answer);

        /// <summary>
        /// Nothing is returned here, so the caller learns of the change only by asking for the
        /// status again.
        /// </summary>
        public override void RequestAppTrackingSystemSettings() => status = answer;
    }

    private sealed class Links : IAttributionProvider
    {
        public bool AreKnown { get; set; }

        public bool UrlReceived => false;

        public Task<Reply<string?>> GetAttributionUrl() => Task.FromResult<Reply<string?>>(AreKnown ? "https://ad.example/7" : "");

        /// <summary>
        /// While unknown, this link answers with a failure and the other with empty text, so the
        /// test covers both ways of having no link yet.
        /// </summary>
        public Task<Reply<string?>> GetOpenUrl() =>
            Task.FromResult<Reply<string?>>(AreKnown ? "bulwarth://gift" : new Failure(1, "Not yet"));
    }
}
