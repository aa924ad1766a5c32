/*
 * Checks how GCBehaviour passes the host's pause, resume and quit on to listeners. The test
 * registers and removes listeners, then pauses and closes a headless host. All listeners write
 * into the one heard list, so comparing it proves the order as well as the delivery.
 */
using Tarrowind.GameCore.AppEvents;

namespace Tarrowind.GameCore.Tests.Frame;

public class AppEventsTests
{
    private readonly HeadlessHost host = new(new Library("", DeviceScreen.SmallestStep));
    private readonly List<string> heard = [];

    [Fact]
    public void Each_listener_hears_once_and_in_its_turn_what_it_listens_for()
    {
        var events = new GCBehaviour(new GCConfig(), static (_, _) => new FeatureStorage([]));
        host.Show(new SceneObject { Components = [events] });
        // Priorities differ from the order of registration below, so only sorting with the lowest
        // first gives clock (-10), game (0), ads (3).
        Listener ads = new(3, "ads", heard), clock = new(-10, "clock", heard);
        Listener game = new(0, "game", heard), gone = new(0, "gone", heard);

        Assert.True(events.AddAppPauseListener(ads));
        Assert.True(events.AddAppPauseListener(clock));
        Assert.True(events.AddAppPauseListener(gone));
        Assert.True(events.AddAppPauseListener(game));
        Assert.True(events.AddAppResumeListener(ads));
        Assert.True(events.AddAppQuitListener(game));
        // A second registration, null, and the removal of a listener that was not registered for
        // that event are refused with false, not with an exception.
        Assert.False(events.AddAppPauseListener(clock));
        Assert.False(events.AddAppPauseListener(null));
        Assert.False(events.RemoveAppResumeListener(game));
        Assert.True(events.RemoveAppPauseListener(gone));
        Assert.True(events.AddAppQuitListener(gone));
        Assert.True(events.RemoveAppQuitListener(gone));
        Assert.False(events.RemoveAppPauseListener(gone));

        host.Pause(1);
        Assert.Equal(["clock pauses", "game pauses", "ads pauses", "ads resumes"], heard);

        heard.Clear();
        // Closing pauses before it quits and resumes nobody. Only game hears the quit, because
        // gone was removed again.
        host.Close();
        Assert.Equal(["clock pauses", "game pauses", "ads pauses", "game quits"], heard);
    }

    private sealed class Listener(int priority, string name, List<string> heard)
        : IAppPauseListener, IAppResumeListener, IAppQuitListener
    {
        public int Priority => priority;

        public void OnAppPaused() => heard.Add($"{name} pauses");

        public void OnAppResumed() => heard.Add($"{name} resumes");

        public void OnAppQuit() => heard.Add($"{name} quits");
    }
}
