/*
 * Checks whom an application tells about pausing, resuming and quitting, and in which order.
 * Listen subscribes three callbacks under a name, each of which adds a line to a shared list, and
 * the tests drive the host and compare that list. The host is forgiving, so a listener that throws
 * does not end the test.
 */
namespace Tarrowind.Engine.Tests.Hosting;

public class ApplicationTests
{
    private readonly HeadlessHost host = new() { IsForgiving = true };
    private readonly List<string> heard = [];

    [Fact]
    public void Lower_priorities_hear_first_that_the_player_goes_and_comes_back()
    {
        Listen("ads", 3);
        Listen("clock", -10);
        Listen("save", -9);
        Listen("later save", -9);

        host.Pause(60);

        Assert.Equal(["clock pauses", "save pauses", "later save pauses", "ads pauses",
            "clock resumes", "save resumes", "later save resumes", "ads resumes"], heard);
    }

    [Fact]
    public void Quitting_does_all_that_a_pause_does_even_when_a_listener_fails()
    {
        host.Stage.Application.Closing += () => throw new IOException("The disk is full.");
        host.Stage.Application.Listen(-20, paused: () => throw new IOException("The disk is full."));
        Listen("save", 0);
        // Disposing the subscription at once takes the listener off again, so it must not appear
        // in the list.
        Listen("gone", 1).Dispose();

        host.Close();

        Assert.Equal(["save pauses", "save quits"], heard);
    }

    [Fact]
    public void The_uptime_tells_how_long_a_pause_was()
    {
        double left = 0, away = 0;
        var clock = host.Stage.Clock;
        host.Stage.Application.Listen(0, paused: () => left = clock.Uptime, resumed: () => away = clock.Uptime - left);
        host.Run(1);

        // Uptime goes on during the pause, so the difference between the two callbacks is its
        // length.
        host.Pause(300);

        Assert.Equal(300, away, 0.001);
    }

    private IDisposable Listen(string name, int priority) => host.Stage.Application.Listen(priority,
        () => heard.Add($"{name} pauses"), () => heard.Add($"{name} resumes"), () => heard.Add($"{name} quits"));
}
