/*
 * Plays the game on a headless host with one feature, or all at once, switched off, and checks
 * that a new player still reaches the battle and the town; a second test goes the other way and
 * switches the clan modules on. The cases come from the configuration's own defaults, so they
 * follow the features it has. Each test sets its switches before it shows the game, and takes its
 * host from the server that xUnit's fresh class instance holds.
 */
using Tarrowind.Clans.Screens.Window;
using Tarrowind.GameCore.Features;
using Tarrowind.GameCore.Features.Clans;
using Tarrowind.GameCore.Ui.Settings;

namespace Tarrowind.Bulwarth.Tests.Start;

public sealed class SwitchedOffFeaturesTests : IDisposable
{
    private const string Clans = "Clans", All = "all";

    private static readonly Library library = new(Library.Folder, DeviceScreen.SmallestStep);

    /// <summary>
    /// A feature that is off by default gets no case. Clans is added by hand because it is switched
    /// through ClansFeatureConfig, not through a property found here.
    /// </summary>
    private static readonly string[] switches =
    [
        .. typeof(GCConfig).GetProperties()
            .Where(static entry => entry.GetValue(new GCConfig()) is FeatureConfig { Enabled: true })
            .Select(static entry => entry.Name),
        Clans,
    ];

    private readonly TestServer server = new();

    public static TheoryData<string> Switches => [.. switches, All];

    [Theory]
    [MemberData(nameof(Switches))]
    public void A_new_player_gets_into_the_battle_and_the_town_without_the_feature(string name)
    {
        var config = server.Config;
        var off = name == All ? switches : [name];
        // For "all", this covers each name but Clans, which is switched below. It must run before
        // the game is built from the same config object.
        foreach (var entry in off.Except([Clans]).Select(typeof(GCConfig).GetProperty))
            typeof(FeatureConfig).GetProperty(nameof(FeatureConfig.Enabled))!.SetValue(entry!.GetValue(config), false);
        var host = server.NewHost(library);
        host.Play(new Game(config, new ClansFeatureConfig { Enabled = !off.Contains(Clans) }));
        host.Run(1);

        host.Tap(host.Stage.Root.All<BattleButton>().Single());
        host.Run(3);
        host.Pause(1);
        Assert.Single(host.Stage.Root.All<BattleScene>());

        host.SkipLessons();
        host.ReturnToCity();
        var gear = host.Stage.Root.All<CityView>().Single().SettingsButton;
        // If Screens is off, the button must be inactive and a tap on it must open nothing;
        // otherwise the same tap must bring up the settings.
        var hasSettings = !off.Contains(nameof(GCConfig.Screens));
        Assert.Equal(hasSettings, gear.Active);
        host.Tap(gear);
        host.Run(1);
        Assert.Equal(hasSettings, host.Stage.Root.All<SettingsFragment>().Any());
        Assert.DoesNotContain(KRGC.Features.AllFeatures, feature => off.Contains(feature.FeatureDependencyType.ToString()));
        host.Close();
    }

    [Fact]
    public void The_clan_modules_that_the_game_has_nothing_for_do_no_harm_when_they_are_switched_on()
    {
        var host = server.NewHost(library);
        var everything = ClansFeatureConfig.ShippedConfiguration();
        SampleClans.ClansPlayground.SwitchEverythingOn(everything);
        host.Play(new Game(server.Config, new ClansFeatureConfig { Configuration = () => everything }));
        var clans = KRGC.Features.Clans()!.Core;
        clans.State.Game.AddHardCurrency(500);
        host.Await(clans.RegisterPlayer("Ann", null, "de"));
        host.Await(clans.CreateClanRequest(new(clans.State.Game.PlayerId) { Title = "Owls" }));
        clans.IntroduceClans();
        clans.Show();
        host.Run(2);

        var open = host.Stage.Root.All<ClanPanel>().Single().Context.Open;
        // The host runs on for two seconds after opening each page, so that an error that comes
        // late is still caught.
        foreach (var page in new[] { open.ShowCurrentUserClanUpgrades, open.ShowResourceRequests, open.ShowResourceTake })
        {
            page();
            host.Run(2);
            Assert.False(host.Shows(Texts.ClansErrorCommonTitle));
        }

        Assert.NotEmpty(clans.State.Game.ClanJoinToken!);
        host.Close();
    }

    public void Dispose() => server.Dispose();
}
