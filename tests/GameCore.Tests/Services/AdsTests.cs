/*
 * Runs rewarded and interstitial ads in a started game against a fake network whose load code and
 * view result each test sets. A show passes through the feature to Network.Show, and Note turns
 * the reply into "success", "skip" or "fail" with a code in ends, while game.Heard collects the
 * analytics events. Network's loads and shows yield before they finish, so the host has to run a
 * little before results are checked. Other tests use the sample ad, or call the distribution, the
 * manager and the property list reader directly.
 */
using Tarrowind.Ads;
using Tarrowind.GameCore.Features.AppTracking;
using Tarrowind.GameCore.Services.Ads;
using Tarrowind.GameCore.Tests.Frame;

namespace Tarrowind.GameCore.Tests.Services;

public class AdsTests
{
    private readonly TestServices game = new();
    private readonly Network network = new();
    private readonly List<string> ends = [];

    /// <summary>
    /// Given in capitals, although the events end in "de" and the parameters name the country as
    /// "De" or "de", so case must not matter.
    /// </summary>
    public AdsTests() => game.Platform.Device = game.Platform.Device with { Country = "DE" };

    private static AdsFeature Feature => KRGC.Features.Ads()!;

    /// <summary>
    /// Draws are random, yet each row expects one fixed order: 10000 must beat 9999 every time,
    /// where weights alone would make it nearly an even chance. Zero keeps a network in the list,
    /// while -1, null and the name network_x leave it out. A bare number instead of an object gives
    /// an empty list.
    /// </summary>
    [Theory]
    [InlineData("""{"mediation":10000,"network_b":20000,"network_a":9999}""", "network_b mediation network_a")]
    [InlineData("""{"mediation":0,"network_b":0}""", "mediation network_b")]
    [InlineData("""{"mediation":-1,"network_c":null,"network_x":5,"network_f":2}""", "network_f")]
    [InlineData("7", "")]
    public void Forced_networks_lead_and_excluded_ones_are_left_out(string priorities, string order)
    {
        List<string> names = [];
        new Distribution(JSONNode.Parse(priorities)).PrioritizeAds(names);

        Assert.Equal(order, string.Join(' ', names));
    }

    [Fact]
    public void A_network_of_twice_the_priority_leads_three_times_in_four()
    {
        var distribution = new Distribution(JSONNode.Parse("""{"network_a":8,"mediation":4}"""));
        var names = new List<string>();
        var leads = 0;
        for (var draw = 0; draw < 10_000; draw++)
        {
            // The same list is passed each time, so a draw has to replace the previous names; if
            // it appended, the first entry would never change.
            distribution.PrioritizeAds(names);
            leads += names[0] == "network_a" ? 1 : 0;
        }

        // Three in four results if each network draws evenly between zero and its priority: half
        // of 0 to 8 lies above 4, and the other half is a toss-up. A plain 8 to 4 share would give
        // about 6667 and fail. The standard deviation is about 43, so chance hardly ever strays
        // 300 from 7500.
        Assert.InRange(leads, 7200, 7800);
    }

    [Theory]
    [InlineData("watched", "success", "ads_rew_view mediation de|ads_10_watched de|ads_view mediation de")]
    [InlineData("skipped", "skip", "ads_rew_skip mediation de")]
    [InlineData("failed", "fail 5", "ads_rew_error Code: 5; Message: Fail display event rewarded mediation de")]
    [InlineData("thrown", "fail -1", "ads_rew_error Code: -1; Message: Fail display event rewarded mediation de")]
    public void A_rewarded_ad_is_counted_and_reported_by_its_end(string how, string end, string events)
    {
        Start();
        // A saved count of 9 makes a watched ad the tenth, which adds the event ads_10_watched;
        // the other ends must leave it at 9.
        Feature.PrepareFromSave(JSONNode.Parse("""{"ads_mngr":{"vw_cntr":9}}"""));
        network.View = () => how switch
        {
            "failed" => new Failure(5),
            "thrown" => throw new InvalidOperationException(),
            _ => new AdView(EarnedReward: how == "watched"),
        };
        // Set after the start, so an ad is already loaded. Loads in the ten seconds after the show
        // fail with -103, and the exact event list leaves no room for a report of that.
        network.LoadCode = -103;

        ShowRewarded();
        game.Host.Run(10);

        Assert.Equal([end], ends);
        Assert.Equal(["ads_rew_request mine", "ads_rew_start mediation de"], game.Heard.Events[..2]);
        // Sorted on both sides, because the order of the closing events doesn't matter here; the
        // request and the start are checked in order above.
        Assert.Equal(events.Split('|').Order(), game.Heard.Events[2..].Order());
        Assert.Equal(how == "watched" ? 10 : 9, Feature.GenerateSaveData()["ads_mngr"]["vw_cntr"].AsInt());
        // No interstitial is shown, so the rewarded time can be the shorter one only if watching
        // reset it.
        Assert.Equal(how == "watched", Feature.TimeSinceLastRewardedAdsShow < Feature.TimeSinceLastInterstitialAdsShow);
    }

    [Fact]
    public void Failed_loads_are_repeated_every_three_seconds_and_reported_once_the_game_has_connected()
    {
        network.LoadCode = 2;
        game.Platform.Ads = network;
        game.Start();
        Assert.Equal(["mediation_fail_load rewarded 2 de"], game.Heard.Events);

        // Each refused show asks for a load, which must not start a second round of retries.
        ShowRewarded();
        ShowRewarded();
        game.Host.Run(0.1f);
        // Counts afresh once the loads asked for by the two shows have ended. The next 6.2 seconds
        // have room for two retries three seconds apart; a second round would raise the count.
        network.RewardedLoads = 0;
        game.Host.Run(6.2f);
        Assert.Equal(["fail -2", "fail -2"], ends);
        Assert.Equal(2, network.RewardedLoads);

        List<bool> readiness = [];
        Feature.OnRewardedAdIsReady += readiness.Add;
        network.LoadCode = 0;
        game.Host.Run(3.2f);
        Assert.Equal([false, true], readiness);
        Assert.True(Feature.IsRewardedAdsAvailable);
    }

    [Fact]
    public void An_interstitial_that_failed_is_no_view()
    {
        Start();
        network.View = static () => new Failure(5);

        ShowInterstitial();

        Assert.Equal(["fail 5"], ends);
        Assert.Equal(["ads_int_request", "ads_int_start", "ads_int_error"], game.Heard.Names);
    }

    /// <summary>
    /// In turn: the country matches in any case; its own list wins over the default even if its
    /// network has no ad; a network without a section of its own can't be used; with neither the
    /// country nor a default there are no ads at all, which gives -1 instead of -2, as does
    /// unreadable text.
    /// </summary>
    [Theory]
    [InlineData("""{"rewarded_distribution":{"De":{"mediation":1},"default":{}},"mediation":{}}""", "success")]
    [InlineData("""{"rewarded_distribution":{"de":{"network_f":1},"default":{"mediation":1}},"mediation":{},"network_f":{}}""",
        "fail -2")]
    [InlineData("""{"rewarded_distribution":{"default":{"mediation":1}}}""", "fail -2")]
    [InlineData("""{"rewarded_distribution":{"fr":{"mediation":1}},"mediation":{}}""", "fail -1")]
    [InlineData("garbage", "fail -1")]
    public void The_parameters_decide_by_country_whether_there_are_ads(string parameters, string end)
    {
        game.With("ads_params.json", parameters);
        Start();

        ShowRewarded();
        game.Host.Run(0.1f);

        Assert.Equal([end], ends);
    }

    [Theory]
    [InlineData(SampleAd.Seconds - 0.5f, "skip")]
    [InlineData(SampleAd.Seconds + 0.5f, "success")]
    public void The_sample_holds_game_and_sound_and_rewards_only_after_its_countdown(float seconds, string end)
    {
        // Calls game.Start directly, leaving the platform without the fake network, so the sample
        // ad is shown.
        var stage = game.Start().Host.Stage;
        ShowRewarded();
        game.Host.Run(1);
        var time = stage.Clock.Now;
        // Time away from the window is not time spent watching.
        game.Host.Pause(60);
        // One second has already run, so the ad has been watched for the given time in total, half
        // a second short of its countdown or past it.
        game.Host.Run(seconds - 1);
        Assert.Equal((time, true), (stage.Clock.Now, stage.Sound.IsPaused));

        game.Host.PressKey(Key.Escape);
        // A second press must not end the ad twice: ends holds a single result.
        game.Host.PressKey(Key.Escape);
        game.Host.Run(1);

        Assert.Equal([end], ends);
        Assert.Equal((1f, false), (stage.Clock.Scale, stage.Sound.IsPaused));
        Assert.Empty(game.Canvas.AlertsRoot.Children);
        Assert.True(Feature.IsRewardedAdsAvailable);
    }

    [Theory]
    [InlineData(0, true)]
    [InlineData(2, false)]
    public void An_awaited_load_tells_whether_there_is_an_ad_afterwards(int loadCode, bool isLoaded)
    {
        network.LoadCode = loadCode;
        Start();
        var parameters = JSONNode.Parse("""
            {"rewarded_distribution":{"default":{"network_f":2,"mediation":1}},
             "interstitial_distribution":{"default":{"mediation":1}},
             "mediation":{"interstitial_placement_id_android":"pause"},"network_f":{}}
            """);
        // The rewarded list rates network_f above mediation, though only mediation can have an ad
        // here, so a network without one must not settle the answer.
        var manager = new AdsManager(new AdsDefaults(parameters, new(), game.Host.Stage), "de", KRGC.Features.AppTracking());
        game.Host.Run(0.1f);

        Assert.Equal(isLoaded, game.Host.Await(manager.TryToLoadRewardedAdsAsync()));
        Assert.Equal(isLoaded, game.Host.Await(manager.TryToLoadInterstitialAdsAsync()));
    }

    /// <summary>
    /// Blank text yields no identifiers rather than an error. Within a dictionary the first string
    /// counts and "x" is passed over, an empty dictionary adds nothing, and one outside the array
    /// is still found.
    /// </summary>
    [Theory]
    [InlineData(" ", "")]
    [InlineData("<plist><array><dict><key>id</key><string>a</string><string>x</string></dict><dict/></array>"
        + "<dict><string>b</string></dict></plist>", "a b")]
    public void A_property_list_names_a_network_at_the_start_of_each_dictionary(string text, string identifiers) =>
        Assert.Equal(identifiers, string.Join(' ', new SkAdNetworkXmlFile(text).Identifiers));

    [Fact]
    public void An_interstitial_is_refused_until_one_is_loaded_and_then_counts_as_a_view()
    {
        network.LoadCode = 2;
        Start();
        ShowInterstitial();
        network.LoadCode = 0;
        // Permitting loads makes no ad available until a load has actually run.
        Assert.False(Feature.IsInterstitialAdsAvailable);

        // Loads at once, without waiting for the next automatic retry.
        Feature.TryToLoadInterstitialAds();
        Feature.TryToLoadRewardedAds();
        game.Host.Run(0.1f);
        Assert.True(Feature.IsInterstitialAdsAvailable);
        Assert.True(Feature.IsRewardedAdsAvailable);
        ShowInterstitial();

        Assert.Equal(["fail -2", "success"], ends);
        // The filter drops the reports of failed loads, whose names start with "mediation_".
        Assert.Equal(
            ["ads_int_request", "ads_int_no", "ads_int_request", "ads_int_start", "ads_int_view", "ads_view"],
            game.Heard.Names.Where(static name => name.StartsWith("ads_")));
    }

    [Fact]
    public void The_log_tells_what_becomes_of_each_ad()
    {
        network.View = static () => new AdView(EarnedReward: true, WasClicked: true);
        using var log = new HeardLog();
        Start();
        ShowRewarded();
        // Network asks View only after yielding, so the host must run before View is replaced, or
        // the first ad would get the second one's result.
        game.Host.Run(0.1f);
        network.View = static () => new Failure(5);
        ShowRewarded();
        game.Host.Run(0.1f);
        network.View = static () => new AdView();
        ShowInterstitial();

        Assert.Equal(
        [
            "Rewarded ad displayed.", "Rewarded ad clicked.", "Rewarded ad received reward.", "Rewarded ad dismissed.",
            "Rewarded ad failed to display with error code: 5.", "Interstitial dismissed",
        ], Lines().Where(static line => !line.Contains("loaded")));
        // Loads end in between the shows and may repeat, so their lines are checked apart, without
        // order or number.
        Assert.Equal(["Interstitial loaded.", "Rewarded ad loaded"],
            Lines().Where(static line => line.Contains("loaded")).Distinct().Order());

        IEnumerable<string> Lines() => log.Lines.Where(static line => line.StartsWith("MediationProcessor: "))
            .Select(static line => line["MediationProcessor: ".Length..]);
    }

    [Fact]
    public void A_click_on_a_rewarded_ad_is_reported_before_its_view()
    {
        Start();
        network.View = static () => new AdView(EarnedReward: true, WasClicked: true);

        ShowRewarded();
        game.Host.Run(0.1f);

        Assert.Equal(["ads_rew_request", "ads_rew_start", "ads_rew_click", "ads_rew_view", "ads_view"], game.Heard.Names);
    }

    [Fact]
    public void A_network_whose_library_is_not_linked_is_passed_over_and_refuses_when_it_is_asked_all_the_same()
    {
        game.With("ads_params.json", """
            {"rewarded_distribution":{"default":{"network_a":1}},"interstitial_distribution":{"default":{"network_a":1}},
             "network_a":{}}
            """);
        Start();
        var module = new NetworkAAdsNetModule(JSONNode.Object(), "");

        ShowInterstitial();
        // The host doesn't run again before the check, so both refusals must be complete when the
        // calls return.
        Note(module.ShowRewarded()).Forget();
        Note(module.ShowInterstitial()).Forget();

        Assert.Equal(["fail -2", "fail -2", "fail -2"], ends);
    }

    private void Start()
    {
        game.Platform.Ads = network;
        game.Start();
    }

    /// <summary>
    /// Only starts the show; its end reaches ends once the test runs the host.
    /// </summary>
    private void ShowRewarded() => Note(Feature.ShowRewarded("mine")).Forget();

    private void ShowInterstitial()
    {
        Note(Feature.ShowInterstitial(null)).Forget();
        game.Host.Run(0.1f);
    }

    private async Task Note(Task<Reply<AdView>> show)
    {
        var ad = await show;
        // Any failure is noted by its code. A successful view without a reward counts as skipped,
        // for interstitials too.
        ends.Add(!ad.Succeeded ? $"fail {ad.Code}" : ad.Value.EarnedReward ? "success" : "skip");
    }

    private sealed class Network : IAds
    {
        private readonly HashSet<AdKind> loaded = [];

        /// <summary>The code with which loads fail; 0 if they succeed.</summary>
        public int LoadCode { get; set; }

        public int RewardedLoads { get; set; }

        public Func<Reply<AdView>> View { get; set; } = static () => new AdView(EarnedReward: true);

        public Task<Reply<bool>> Initialize(string sdkKey) => Task.FromResult<Reply<bool>>(true);

        /// <summary>
        /// Readiness is kept by kind alone, so the unit makes no difference.
        /// </summary>
        public bool IsReady(AdKind kind, string unit) => loaded.Contains(kind);

        public async Task<Reply<string>> Load(AdKind kind, string unit)
        {
            // Counted before the result is known, so failed attempts count as well.
            RewardedLoads += kind == AdKind.Rewarded ? 1 : 0;
            await Task.Yield();
            if (LoadCode != 0)
                return new Failure(LoadCode);
            loaded.Add(kind);
            return unit;
        }

        public async Task<Reply<AdView>> Show(AdKind kind, string unit)
        {
            await Task.Yield();
            // Removed before View is asked, so a view that fails or throws uses up the ad too and
            // another must be loaded.
            loaded.Remove(kind);
            return View();
        }

        public void ShowDebugger() { }
    }
}
