namespace Tarrowind.Bulwarth.Battle.Model.Systems.Utilities;

public static class TimerActions
{
    public static Entity CreateTimer(float duration, BattleWorld world)
    {
        var entity = world.NewEntityWithId();
        world.Set(entity, new Timer { duration = duration, timeLeft = duration });
        return entity;
    }

    /// <summary>Starts or restarts an action that takes time.</summary>
    public static void StartAction(this BattleWorld world, Entity entity, float seconds)
    {
        ref var action = ref world.Add<PerformsAction>(entity);
        world.Destroy(action.timerEntity);
        action = new PerformsAction { timerEntity = CreateTimer(seconds, world) };
    }

    /// <summary>Ends the entity's action, if it has one, whether its time is up or not.</summary>
    public static void EndAction(this BattleWorld world, Entity entity)
    {
        if (!world.TryGet<PerformsAction>(entity, out var action))
            return;
        world.Destroy(action.timerEntity);
        world.Del<PerformsAction>(entity);
    }

    public static bool HasFinishedAction(this BattleWorld world, Entity entity) =>
        world.TryGet<PerformsAction>(entity, out var action) && action.finished;

    /// <summary>Whether the entity has an action whose timer is still running.</summary>
    public static bool IsBusy(this BattleWorld world, Entity entity) =>
        world.TryGet<PerformsAction>(entity, out var action) && action.timerEntity.IsAlive;

    /// <summary>The fraction of the action's time that is left; 0 without a running action.</summary>
    public static float PartLeft(this BattleWorld world, Entity entity) =>
        world.TryGet<PerformsAction>(entity, out var action)
        && world.TryGet<Timer>(action.timerEntity, out var timer) && timer.duration > 0
            ? Math.Clamp(timer.timeLeft / timer.duration, 0, 1)
            : 0;
}
