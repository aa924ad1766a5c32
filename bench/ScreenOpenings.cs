using System.Diagnostics;
using Tarrowind.Bulwarth.City;
using Tarrowind.Bulwarth.City.UI.Controllers.Screens;
using Tarrowind.Bulwarth.Start;
using Tarrowind.Bulwarth.World;

namespace Tarrowind.Bench;

/// <summary>The longest frame while each screen of the city opens; all but the offer for the first time.</summary>
internal static class ScreenOpenings
{
    private const int Width = 1334, Height = 750, FramesOfOpening = 30;

    /// <summary>The player looks at the town first, and meanwhile pictures are read ahead.</summary>
    private static readonly TimeSpan arrival = TimeSpan.FromSeconds(5);

    private static readonly (string Name, Action<CityScreenSystem> Show)[] screens =
    [
        ("barracks", static city => city.ShowBarracksScreen()),
        ("town hall", static city => city.ShowTownhallScreen()),
        ("wall", static city => city.ShowWallScreen()),
        ("store", static city => city.ShowStoreScreen()),
        ("store of boosters", static city => city.ShowBoosterStoreScreen()),
        ("offer", static city => city.ShowOfferScreen(-1)),
        ("get ready", static city => city.ShowSelectBoostersScreen()),
        ("reminder", static city => city.ShowAlertBeforeIntoBattleScreen(new())),
        ("no lives", static city => city.ShowNoLivesScreen()),
        ("gold mine", static city => city.ShowGoldMineScreen()),
        ("wheel of fortune", static city => city.ShowFortuneScreen()),
        ("map", static city => city.ShowMapScreen()),
        ("artifacts", static city => city.ShowArtifactScreen()),
        ("announcement", static city => city.ShowAnnouncementScreen(isLocked: true, null)),
    ];

    public static void Measure(Table table)
    {
        using var window = new HiddenWindow(Width, Height);
        using var painter = new Painter(window.Card);
        var host = new HeadlessHost(new Library(Library.Folder, DeviceScreen.StepFor(Width, Height)), (Width, Height));
        host.Show(Scenes.City(wave: 22, seed: 1));
        host.Run(1);
        var city = host.Stage.Root.All<CityView>().Single().Screens;
        // An offer has opened by itself; the measurement begins in the town.
        city.Current?.Hide();
        // With a heart, the screen for no lives would close at once.
        var lives = host.Stage.Root.All<WorldSceneController>().Single().Managers.Lives.State;
        (lives.Hearts, lives.NextHeartAvailTime) = (0, lives.HeartsCooldown);
        for (var start = Stopwatch.GetTimestamp(); Stopwatch.GetElapsedTime(start) < arrival;)
            Frame(null);

        foreach (var (name, show) in screens)
        {
            var longest = Enumerable.Range(0, FramesOfOpening).Max(frame => Frame(frame == 0 ? show : null));
            table.Add(name, $"{longest:0.0} ms");
            city.Current?.Hide();
            host.Run(0.5f);
        }

        host.Stage.Library.Art.Dispose();

        double Frame(Action<CityScreenSystem>? act)
        {
            var start = Stopwatch.GetTimestamp();
            window.Use();
            act?.Invoke(city);
            host.Stage.Frame(1 / 60f);
            host.Stage.Draw(painter, window.Canvas, host.Stage.Screen.FitInto(Width, Height));
            host.Stage.EndFrame();
            window.Finish();
            return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        }
    }
}
