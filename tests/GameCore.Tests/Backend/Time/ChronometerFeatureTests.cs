/*
 * Checks the chronometer's own counting, without a time server. The host supplies the uptime,
 * through frames played and pauses, and a save is handed from one chronometer to the next to stand
 * for closing and restarting the game.
 */
namespace Tarrowind.GameCore.Tests.Backend.Time;

public class ChronometerFeatureTests
{
    private HeadlessHost host = new(new Library("", DeviceScreen.SmallestStep));

    [Fact]
    public void Time_lived_goes_on_while_the_game_is_paused_and_closed()
    {
        // The machine has been up for a while before the game starts. These 5000 seconds must not
        // show up in the totals.
        host.Pause(5000);
        var first = Start();
        host.Run(10);
        host.Pause(20);
        host.Run(5);
        Assert.Equal((35, 35, 5), (first.TotalTime, first.SessionTime, first.AfterResumeTime));

        var save = first.GenerateSaveData();
        host.Pause(300);
        var second = Start();
        second.PrepareFromSave(save);
        host.Run(10);

        // The total is 35 + 300 + 10 = 345. The session leaves out the 300 seconds while the game
        // was closed: 35 + 10 = 45.
        Assert.Equal((345, 45), (second.TotalTime, second.SessionTime));
    }

    [Fact]
    public void After_a_restart_of_the_machine_only_its_new_uptime_is_known_to_have_passed()
    {
        host.Pause(5000);
        var before = Start();
        host.Run(10);
        var save = before.GenerateSaveData();

        // A new host starts its uptime from zero. It is then at 60, below the 5010 at the time of
        // the save, so no difference can be taken and the total is 10 + 60.
        host = new HeadlessHost(host.Stage.Library);
        host.Pause(60);
        var after = Start();
        after.PrepareFromSave(save);

        Assert.Equal(70, after.TotalTime);
    }

    [Fact]
    public void A_new_session_keeps_the_time_of_those_before_it()
    {
        var chronometer = Start();
        host.Run(10);
        chronometer.ResetSessionTime();
        host.Run(5);

        Assert.Equal((5, 15, 15), (chronometer.SessionTime, chronometer.OnlineTime, chronometer.TotalTime));
    }

    [Theory]
    [InlineData("12|x4|7")]
    [InlineData("12")]
    [InlineData("")]
    public void A_damaged_time_counts_as_none_and_takes_no_other_with_it(string damaged)
    {
        var chronometer = Start();
        host.Run(10);
        var save = chronometer.GenerateSaveData();
        // Damages two of the saved times. The total of 10 seconds must still be read, while these
        // two fall back to 0.
        save["ssntm"] = damaged;
        save["ltsvtm"] = damaged;

        chronometer = Start();
        chronometer.PrepareFromSave(save);

        Assert.Equal((10, 0, 0), (chronometer.TotalTime, chronometer.SessionTime, chronometer.LastSaveTime));
    }

    private ChronometerFeature Start()
    {
        var root = new GCBehaviour(new GCConfig(), static (_, _) => new FeatureStorage([]));
        host.Show(new SceneObject { Components = [root] });
        var chronometer = new ChronometerFeature(root, host.Stage.Clock, TimeProvider.System);
        chronometer.Initialize(new FeaturesInitOptions(), KRGC.Features).Forget();
        return chronometer;
    }
}
