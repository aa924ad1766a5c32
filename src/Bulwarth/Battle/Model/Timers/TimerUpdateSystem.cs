namespace Tarrowind.Bulwarth.Battle.Model.Systems;

/// <summary>Counts down. As it comes first, a timer begins to run in the run after the one that made it.</summary>
public sealed class TimerUpdateSystem(BattleWorld world) : ISystem
{
    private readonly Filter timers = world.Filter<Timer>();

    public void Run()
    {
        foreach (var entity in timers)
        {
            ref var timer = ref world.Get<Timer>(entity);
            if (!timer.Elapsed)
                timer.timeLeft -= world.TimePassed;
        }
    }
}
