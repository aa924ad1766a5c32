/*
 * Sends events, profile values and purchases through a started game's analytics and checks which
 * service receives what, and when. With the plain listener, events are read from game.Heard; tests
 * that put a new Analytics configuration in place read the lines the services wrote to the
 * profile, cloud and social files. Configuration and device are set before the game starts. The
 * last two tests check the crash report for repeated taps and the size limit of a Journal.
 */
using Tarrowind.GameCore.Backend.Purchases;
using Tarrowind.GameCore.Features.Analytics;

namespace Tarrowind.GameCore.Tests.Services;

public class AnalyticsTests
{
    private readonly TestServices game = new();

    private static AnalyticsFeature Analytics => KRGC.Features.Analytics()!;

    [Fact]
    public void A_sent_event_reaches_one_service_a_frame_and_all_before_the_player_leaves()
    {
        TestServices.Listener[] services = [game.Heard, new(), new()];
        game.Config = game.Config with { Analytics = new() { Analytics = _ => services } };
        game.Start();

        // SendEvent reaches the first service during the call and one more with each frame.
        Analytics.SendEvent("slow");
        Assert.Equal([true, false, false], Reached("slow"));
        game.Host.NextFrame();
        Assert.Equal([true, true, false], Reached("slow"));

        // "slow" still has a service to reach, so a posted event doesn't wait for the ones queued
        // before it.
        Analytics.PostEvent("fast", null, default);
        Assert.Equal([true, true, true], Reached("fast"));
        // Only closing follows, so it has to deliver what is still queued.
        Analytics.SendEvent("last");
        game.Host.Close();
        Assert.Equal([true, true, true], Reached("last"));

        IEnumerable<bool> Reached(string name) => services.Select(service => service.Events.Contains(name));
    }

    [Fact]
    public void The_three_files_keep_what_their_services_take()
    {
        game.Config = game.Config with { Analytics = new() };
        game.Platform.Device = game.Platform.Device with { Country = "DE" };
        game.Start();

        Analytics.PostEvent("ads_view", new Dictionary<string, object?> { ["int"] = 7, ["none"] = null }, new(true, true, true));
        Analytics.ReportPostInstall();
        Analytics.AddUserProfileCounter("friends", 1);
        Analytics.AddUserProfileCounter("friends", 1);
        Analytics.AddBoolToUserProfile("in_clan", true);
        game.Host.Close();

        // The raw string opens with a space because a quotation mark right after the delimiter
        // would count as part of it; Trim removes the space again.
        const string Props = """ "day":"0","session":1,"country":"de"}""";
        // The same event differs by file: profile keeps the number and the null, cloud leaves the
        // number out and writes the null as text, and social keeps the number but also writes the
        // null as text.
        Assert.Equal(
        [
            """event ads_view {"int":7,"none":null,""" + Props.Trim(), "event Post install {}",
            """profile {"in_clan":true} {"friends":2}""",
        ], Since("profile").Distinct());
        Assert.Equal(
        [
            """event ads_view {"none":"null",""" + Props.Trim(), "user_property in_clan true",
            "event post_install_cloud {}", "event Post install {}",
        ], Since("cloud"));
        Assert.Equal(
            ["event achieved_level", """event ads_view {"int":7,"none":"null",""" + Props.Trim(), "event Post install {}"],
            Since("social"));

        // Skips what the start of the game wrote; the social file's part begins with its
        // achieved_level line.
        IEnumerable<string> Since(string file) =>
            game.Lines(file).SkipWhile(static line => !line.Contains("ads_view") && !line.Contains("achieved"));
    }

    [Theory]
    [InlineData(false, "event purchase ", false, true)]
    [InlineData(true, "event test_purchase ", true, false)]
    public void Only_a_real_purchase_is_revenue_and_the_cloud_hears_only_of_tests(
        bool isSandbox, string line, bool inCloud, bool isRevenue)
    {
        game.Config = game.Config with { Analytics = new() };
        game.Start();

        var item = new VornShopItem(JSONNode.Parse("""{"id":7,"iap":"chest","equivalent":2}"""));
        // The price of 1.4 has to be reported as the amount, not the item's equivalent of 2.
        Analytics.Purchase("chest", 1.4, "50", "MINNOW", null, item, new AndroidPurchaseAnswer("sig", "data", "t1", isSandbox));
        game.Host.Run(0.1f);

        Assert.Contains(game.Lines("social"),
            heard => heard.StartsWith(line + """{"product_id":"chest","amount":"1.4","day":"""));
        Assert.Equal(inCloud, game.Lines("cloud").Any(heard => heard.StartsWith(line)));
        Assert.Equal(isRevenue, game.Lines("profile").Any(static heard => heard.StartsWith("revenue 1.4 USD 1 chest")));
    }

    /// <summary>
    /// Day 3 is reported if the save doesn't list it yet, and then joins the list. On day 4 the
    /// missed day 3 is neither reported late nor added.
    /// </summary>
    [Theory]
    [InlineData(3, "[1]", "open_game_in_3_days", "[1,3]")]
    [InlineData(3, "[1,3]", "", "[1,3]")]
    [InlineData(4, "[1]", "", "[1]")]
    public void A_conversion_day_is_reported_on_that_day_and_once(int day, string before, string sent, string after)
    {
        // Connecting is put off because it triggers the report: the days must have passed and the
        // save must be read first.
        game.Start(connects: false);
        game.Host.Pause(day * DateUtils.SecondsInDay + 60);
        game.Host.Run(2);
        Analytics.PrepareFromSave(JSONNode.Parse($$"""{"cnvrsn_ds":{{before}}}"""));

        game.Connect();

        Assert.Equal(sent, string.Concat(game.Heard.Events));
        Assert.Equal(after, Analytics.GenerateSaveData()["cnvrsn_ds"].ToString());
    }

    [Fact]
    public void Waiting_for_an_ad_is_reported_with_the_country_and_values_reach_the_profile()
    {
        game.Config = game.Config with { Analytics = new() };
        game.Platform.Device = game.Platform.Device with { Country = "DE" };
        game.Start();

        Analytics.AdsRewNo5SecLonger();
        Analytics.AdsRewNoNotWait();
        Analytics.AddNumberToUserProfile("waves", 7);
        Analytics.AddStringToUserProfile("clan", "Owls");
        game.Host.Close();

        Assert.Equal(
            [
                """event ads_rew_no_5_sec_longer {"country":"de"}""", """event ads_rew_no_not_wait {"country":"de"}""",
                """profile {"waves":7,"clan":"Owls"} {}""",
            ], game.Lines("profile").SkipWhile(static line => !line.Contains("ads_rew")).Distinct());
    }

    [Fact]
    public void An_emulator_is_reported_when_the_game_has_connected()
    {
        game.Platform.Device = game.Platform.Device with { EmulatorSigns = ["kernel", "model"] };

        Assert.Equal(["emulator_detected True True"], game.Start().Heard.Events);
    }

    /// <summary>
    /// With three places, 210 taps are enough and 209 are not. Finger 1 counts like finger 0, but
    /// finger 2 doesn't. Staying on one place, or going round 70 with three taps on each, makes no
    /// report.
    /// </summary>
    [Theory]
    [InlineData(3, 209, 0)]
    [InlineData(3, 210, 1)]
    [InlineData(3, 210, 1, 1)]
    [InlineData(3, 210, 0, 2)]
    [InlineData(1, 210, 0)]
    [InlineData(70, 210, 0)]
    public void Taps_that_go_round_the_same_places_make_one_crash_report(int places, int taps, int reports, int finger = 0)
    {
        var count = 0;
        game.Start();
        Logger.CrashReporter = _ => count++;

        for (var tap = 0; tap < taps; tap++)
        {
            // Three places give x as 10, 19, 28 and then 10 again, while y switches between 100
            // and 102, so taps two units apart must still pass for the same place.
            var x = 10 + tap % places * 9;
            var y = 100 + tap % 2 * 2;
            game.Host.Press(x, y, finger);
            game.Host.Release(x, y, finger);
        }

        // The reporter is static, so it is removed before the assertion, which could otherwise
        // fail and leave it counting for other tests.
        Logger.CrashReporter = null;

        Assert.Equal(reports, count);
    }

    [Fact]
    public void A_report_file_stays_within_its_limit()
    {
        // A hundred lines of five bytes make 500, five times the limit, so old lines have to go.
        var journal = new Journal(game.Platform.Folder, "log", limitBytes: 100);
        for (var line = 1000; line < 1100; line++)
            journal.Append($"{line}");
        game.Host.NextFrame();

        var kept = Directory.GetFiles(game.Platform.Folder.Path, "log*").Select(File.ReadAllText).ToList();
        // The limit holds for each file rather than the sum: the files together may keep up to
        // about twice 100 bytes, but no less than 100.
        Assert.InRange(kept.Sum(static text => text.Length), 100, 210);
        Assert.Contains(kept, static text => text.EndsWith("1099\n"));
    }
}
