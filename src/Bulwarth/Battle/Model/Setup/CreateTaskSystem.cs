using Tarrowind.Bulwarth.Battle.Model.Components.Tasks;

namespace Tarrowind.Bulwarth.Battle.Model.Systems.Tasks;

/// <summary>Sets the tasks of the wave, all on one entity.</summary>
public sealed class CreateTaskSystem(BattleWorld world, GameConfiguration config, IBattleSaveState saveState) : ISystem
{
    public void Initialize()
    {
        var asked = config.collections.waves.At(saveState.Wave).tasks;
        var trophies = saveState.Castle >= config.data.killTrophy.unlockCastle ? asked.takeTrophyCount : 0;
        var entity = Entity.None;

        if (asked.takeCoinsCount > 0)
            Set(new TakeCoinsTask { needCount = asked.takeCoinsCount });
        if (trophies > 0)
            Set(new TakeTrophyTask { needCount = trophies });
        if (asked.dontThrowItems)
            Set(new DontThrowTask());
        if (asked.useOneHand)
            Set(new OneHandTask());
        if (asked.noDelaysNeedCount > 0)
            Set(new NoDelayTask { needCount = asked.noDelaysNeedCount });
        if (asked.avoidYellow)
            Set(new AvoidYellowTask());
        if (asked.avoidRed)
            Set(new AvoidRedTask());
        if (asked.maxYellow > 0)
            Set(new MaxYellowTask { maxCount = asked.maxYellow });
        if (asked.maxRed > 0)
            Set(new MaxRedTask { maxCount = asked.maxRed });
        if (asked.repairTowersTime > 0)
            Set(new TowerTask { totalTimeForRepair = asked.repairTowersTime });

        void Set<T>(T task) where T : struct
        {
            if (!entity.IsAlive)
            {
                entity = world.NewEntityWithId();
                world.Add<Components.Tasks.Task>(entity);
            }

            world.Set(entity, task);
        }
    }
}
