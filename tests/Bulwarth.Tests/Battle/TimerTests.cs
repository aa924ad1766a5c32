/*
 * Checks the timing of actions and delayed calls in a battle where nothing else happens: when they
 * end, what they leave behind, and that a pause does not hold up delayed calls.
 */
namespace Tarrowind.Bulwarth.Tests.Battle;

public sealed class TimerTests
{
    [Theory]
    [InlineData(0, 2)]
    [InlineData(1, 9)]
    public void An_action_finishes_one_run_after_its_time(float seconds, int runs)
    {
        var battle = new TestBattle();
        var entity = battle.World.NewEntityWithId();
        battle.World.StartAction(entity, seconds);

        // Steps of an eighth of a second add up without rounding errors: 1 second takes 8 runs,
        // and the action is finished in the ninth.
        battle.Run((runs - 1) / 8f, framesPerSecond: 8);
        Assert.False(battle.World.HasFinishedAction(entity));
        battle.Run(1 / 8f, framesPerSecond: 8);
        Assert.True(battle.World.HasFinishedAction(entity));
    }

    [Fact]
    public void Actions_leave_no_timers_behind()
    {
        var battle = new TestBattle();
        Filter timers = battle.World.Filter<Timer>();
        var before = timers.Count;
        var entity = battle.World.NewEntityWithId();

        battle.World.StartAction(entity, 5);
        // Starting again must replace the running timer, so two starts add only one.
        battle.World.StartAction(entity, 5);
        Assert.Equal(before + 1, timers.Count);
        battle.World.EndAction(entity);
        Assert.Equal(before, timers.Count);
        Assert.False(battle.World.Has<PerformsAction>(entity));
    }

    [Fact]
    public void Follow_ups_come_during_a_pause_too()
    {
        var battle = new TestBattle();
        var steps = 0;
        battle.World.After(0.2f, () => battle.World.After(0.2f, () => steps++));
        battle.State.HoldPause(this);

        // At 0.3 seconds only the outer call has come; the inner one is due at about 0.4 and has
        // come by 0.5.
        battle.Run(0.3f);
        Assert.Equal(0, steps);
        battle.Run(0.2f);
        Assert.Equal(1, steps);
    }
}
