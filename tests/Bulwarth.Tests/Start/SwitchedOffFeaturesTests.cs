using Tarrowind.GameCore.Features;
using Tarrowind.GameCore.Features.Clans;
using Tarrowind.GameCore.Ui.Settings;

namespace Tarrowind.Bulwarth.Tests.Start;

public sealed class SwitchedOffFeaturesTests : IDisposable
{
    private const string Clans = "Clans", All = "all";

    private static readonly Library library = new(Library.Folder, DeviceScreen.SmallestStep);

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
    public void A_new_player_gets_into_the_battle_without_the_feature(string name)
    {
        var (config, off) = (server.Config, name == All ? switches : [name]);
        foreach (var entry in off.Except([Clans]).Select(typeof(GCConfig).GetProperty))
            typeof(FeatureConfig).GetProperty(nameof(FeatureConfig.Enabled))!.SetValue(entry!.GetValue(config), false);
        var host = server.NewHost(library);
        host.Play(new Game(config, new ClansFeatureConfig { Enabled = !off.Contains(Clans) }));
        host.Run(1);

        host.Tap(host.Stage.Root.All<SettingsButton>().Single());
        host.Run(1);
        Assert.Equal(!off.Contains(nameof(GCConfig.Screens)), host.Stage.Root.All<SettingsFragment>().Any());
        foreach (var settings in host.Stage.Root.All<SettingsFragment>().ToList())
            settings.CloseAllRequest();
        host.Run(1);
        host.Tap(host.Stage.Root.All<BattleButton>().Single());
        host.Run(3);
        host.Pause(1);

        Assert.Single(host.Stage.Root.All<BattleScene>());
        Assert.DoesNotContain(KRGC.Features.AllFeatures, feature => off.Contains(feature.FeatureDependencyType.ToString()));
        host.Close();
    }

    public void Dispose() => server.Dispose();
}
