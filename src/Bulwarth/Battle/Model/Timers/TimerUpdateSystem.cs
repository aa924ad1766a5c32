namespace Tarrowind.Bulwarth.Battle.Model.Systems;

/// <summary>Counts timers down. Because it runs first, a new timer starts counting in the next tick.</summary>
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
