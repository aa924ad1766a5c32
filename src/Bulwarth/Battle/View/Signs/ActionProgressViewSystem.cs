namespace Tarrowind.Bulwarth.Battle.View.Signs;

/// <summary>
/// Shows the progress of work at buildings and towers. A finished product keeps the bar full until it is fetched.
/// </summary>
public sealed class ActionProgressViewSystem(BattleWorld world) : ISystem
{
    private readonly Filter workplaces = world.Filter<ActionProgressView>();

    public void Run()
    {
        foreach (var workplace in workplaces)
        {
            var view = world.Get<ActionProgressView>(workplace).view;
            var part = PartDone(workplace);
            if (view.Part != part)
                view.Part = part;
        }
    }

    private float PartDone(Entity workplace)
    {
        if (!world.TryGet<PerformsAction>(workplace, out var action) || action.finished || !action.timerEntity.IsAlive)
            return world.Has<DontReset>(workplace) ? 1 : 0;

        // Artifacts can shorten the work to no time at all.
        var timer = world.Get<Timer>(action.timerEntity);
        return timer.duration > 0 ? Math.Clamp((timer.duration - timer.timeLeft) / timer.duration, 0, 1) : 1;
    }
}
