namespace Tarrowind.Bulwarth.Battle.Model.Systems;

/// <summary>Finishes actions, one tick after their time is up. In between they are neither running nor finished.</summary>
public sealed class PerformsActionSystem(BattleWorld world) : ISystem
{
    private readonly Filter busy = world.Filter<PerformsAction>();

    public void Run()
    {
        foreach (var entity in busy)
        {
            ref var action = ref world.Get<PerformsAction>(entity);
            if (action.finished)
                continue;

            if (!action.timerEntity.IsAlive)
            {
                action.finished = true;
            }
            else if (world.Get<Timer>(action.timerEntity).Elapsed)
            {
                world.Destroy(action.timerEntity);
                action.timerEntity = Entity.None;
            }
        }
    }
}
