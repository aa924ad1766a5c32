/*
 * Checks how a game's time behaves as the time server answers, fails, comes back or answers late.
 * The clock of the test server drives the date of the machine too, so advancing it between two
 * games stands for time with the computer off. Games of one test share a data folder, so each
 * start goes on from the save of the one before. Faults on the time address decide whether a game
 * can have its time confirmed.
 */
namespace Tarrowind.GameCore.Tests.Backend.Time;

public sealed class ConfirmedTimeTests : IDisposable
{
    /// <summary>
    /// A confirmed time runs about 10 seconds ahead of the server's clock, which tells it apart
    /// from the machine's date.
    /// </summary>
    private const int Hour = 3600, ServerDelay = 10;

    private readonly TestServer server = new();
    private readonly DataFolder files = DataFolder.Temporary();

    private long Now => server.Clock.GetUtcNow().ToUnixTimeSeconds();

    [Theory]
    [InlineData("dead", 3)]
    [InlineData("silent", 3)]
    [InlineData("500", 4)]
    [InlineData("garbage", 4)]
    [InlineData("refusal", 4)]
    [InlineData("wrong check value", 4)]
    public void A_failing_time_server_leaves_the_machines_date_or_stops_a_game_that_must_be_online(string failure, long code)
    {
        server.Faults.Set("/time", TestServer.FaultOf(failure));
        var game = Start();
        Assert.Equal((true, false, Now), (game.HasStarted, game.Clock.IsValid, game.Clock.ActualTime));

        var strict = Start(new TimeModuleParams { WorkWithoutInternet = false });
        Assert.False(strict.HasStarted);
        // Initializes once more to get at the reply, which the start of the game keeps to itself.
        // No answer at all gives code 3, an unusable one code 4.
        var again = strict.Host.Await(strict.Clock.Initialize(new FeaturesInitOptions(), strict.Features));
        Assert.Equal((code, $"Chronometer Feature: {(ChronometerEventType)code}"), (again.Code, again.Message));

        server.Faults.Clear();
        strict.Retry();
        Assert.True(strict is { HasStarted: true, Clock.IsValid: true });
    }

    [Theory]
    [InlineData(119, "")]
    [InlineData(120, "Invalidated Validated")]
    public void A_long_pause_has_the_time_confirmed_anew_and_every_pause_counts(int seconds, string expected)
    {
        var game = Start();
        var events = new List<ChronometerEventType>();
        var before = game.Clock.TotalTime;
        // Listens from here on, so that the events of the start are not in the list.
        game.Clock.OnChronometerUpdate += events.Add;

        game.Host.Pause(seconds);
        // The pause counts at once, before a frame has run and before the server has been asked.
        Assert.Equal(before + seconds, game.Clock.TotalTime);
        game.Host.Run(1);

        Assert.Equal(expected, string.Join(' ', events));
        Assert.InRange(game.Clock.ActualTime - Now, ServerDelay - 1, ServerDelay + 1);
    }

    [Fact]
    public void A_server_that_comes_up_later_confirms_the_time_while_the_game_goes_on()
    {
        server.Faults.Set("/time", Fault.Dead);
        var game = Start();
        game.Host.Run(30);
        Assert.False(game.Clock.IsValid);

        server.Faults.Clear();
        game.Host.Run(20);

        Assert.True(game.Clock.IsValid);
    }

    [Fact]
    public void A_slow_answer_is_taken_while_the_frames_go_on()
    {
        var game = Start();
        // Holds the answer back for 4 real seconds: the time is still unconfirmed after 3.5 and
        // confirmed after 4.5.
        server.Faults.Set("/time", Fault.Hold(game.Host.Stage.DelayReal(4)));

        game.Host.Pause(Hour);
        game.Host.Run(3.5f);
        Assert.False(game.Clock.IsValid);
        game.Host.Run(1);
        Assert.True(game.Clock.IsValid);
    }

    [Theory]
    [InlineData(5, 5, 1)]
    [InlineData(8 * Hour, 8 * Hour, 2)]
    [InlineData(-8 * Hour, 0, 1)]
    public void Time_counts_while_the_computer_is_off_and_never_backwards(int secondsOff, int counted, int sessions)
    {
        var game = Start();
        game.Host.Run(30);
        game.Host.Close();

        // Five seconds off continue the session and eight hours begin a second one. With the clock
        // set back, nothing is counted, but the 30 seconds already played remain.
        server.Clock.Advance(TimeSpan.FromSeconds(secondsOff));
        game = Start();

        Assert.InRange(game.Clock.TotalTime, 30 + counted - 1, 30 + counted + 2);
        Assert.Equal(sessions, game.Features.CoreDefaults().SessionsCount);
    }

    [Theory]
    [InlineData(1, false)]
    [InlineData(3, true)]
    public void A_night_counts_although_the_server_went_before_the_last_pauses(int pauses, bool isKilled)
    {
        var game = Start();
        // The start was confirmed, but none of the pauses can be.
        server.Faults.Set("/time", Fault.Dead);
        for (var pause = 0; pause < pauses; pause++)
        {
            game.Host.Pause(Hour);
            game.Host.Run(1);
        }

        // A killed game gets no chance to save on closing, so the pauses must already be in the
        // save by then.
        if (!isKilled)
            game.Host.Close();
        server.Clock.Advance(TimeSpan.FromHours(8));
        server.Faults.Clear();

        // One pause and the night make 9 hours, so the total must lie between 32,400 and 32,410
        // seconds.
        Assert.InRange(Start().Clock.TotalTime, (pauses + 8) * Hour, (pauses + 8) * Hour + 10);
    }

    [Fact]
    public void A_clock_that_is_set_back_and_right_again_pays_nothing_twice()
    {
        Start().Host.Close();
        // The steps cancel out, but each +24 looks like a day away from the game. Counting them
        // would add 48 hours, where at most a minute is allowed.
        foreach (var hours in (int[])[-24, 24, -24, 24])
        {
            server.Clock.Advance(TimeSpan.FromHours(hours));
            Start().Host.Close();
        }

        Assert.InRange(Start().Clock.TotalTime, 0, 60);
    }

    [Fact]
    public void A_long_pause_begins_one_new_session_as_soon_as_it_can_be_measured()
    {
        var game = Start();
        var core = game.Features.CoreDefaults();
        // Long enough to have the time confirmed anew, but too short for a new session.
        game.Host.Pause(300);
        game.Host.Run(1);
        Assert.Equal(1, core.SessionsCount);

        server.Faults.Set("/time", Fault.Dead);
        // This hour would begin a session, but with the server gone it cannot be confirmed, so the
        // count waits.
        game.Host.Pause(Hour);
        game.Host.Run(1);
        Assert.Equal(1, core.SessionsCount);

        server.Faults.Clear();
        // The pause gives the occasion to ask the server again. The missed hour is now measured
        // and begins one session, whose time starts near 0.
        game.Host.Pause(300);
        game.Host.Run(1);
        Assert.Equal(2, core.SessionsCount);
        Assert.InRange(game.Clock.SessionTime, 0, 1);
    }

    [Theory]
    [InlineData(47, true)]
    [InlineData(48, false)]
    public void After_two_days_offline_the_game_waits_for_a_confirmed_time(int hours, bool isLetIn)
    {
        var game = Start();
        server.Faults.Set("/time", Fault.Dead);
        // The limit lies at exactly 48 hours without a confirmed time: 47 still let the player in.
        game.Host.Pause(hours * Hour);
        game.Host.Close();

        game = Start();
        Assert.Equal(isLetIn, game.HasStarted);
        if (isLetIn)
            return;
        // Trying again does not help while the server is away; the game starts once it answers.
        game.Retry();
        Assert.False(game.HasStarted);
        server.Faults.Clear();
        game.Retry();
        Assert.True(game.HasStarted);
    }

    [Fact]
    public void A_game_that_must_be_online_does_not_count_a_long_pause_by_the_machine()
    {
        // The server still answers here, so even a game that must be online starts.
        var game = Start(new TimeModuleParams { WorkWithoutInternet = false });
        var before = game.Clock.TotalTime;
        server.Faults.Set("/time", Fault.Dead);

        game.Host.Pause(Hour);

        Assert.Equal(before, game.Clock.TotalTime);
    }

    public void Dispose() => server.Dispose();

    private OnlineGame Start(TimeModuleParams? time = null) => new(server, files, time);
}
