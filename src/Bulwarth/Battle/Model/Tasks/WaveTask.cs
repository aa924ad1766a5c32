using Tarrowind.Bulwarth.Battle.Model.Components.Tasks;

namespace Tarrowind.Bulwarth.Battle.Model;

/// <summary>Something that a wave asks for besides holding the wall. Failing it loses the wave.</summary>
public abstract class WaveTask(TaskType type, int amount)
{
    public TaskType Type => type;

    /// <summary>How much is asked for, or allowed; 0 for a rule that mustn't be broken at all.</summary>
    public int Amount => amount;

    /// <summary>The tasks of the wave to play, in the order in which they are shown.</summary>
    public static IEnumerable<WaveTask> AskedFor(GameConfiguration config, IBattleSaveState saveState)
    {
        var wave = config.collections.waves.At(saveState.NextWave(config)).tasks;
        if (wave.takeCoinsCount is > 0 and var coins)
            yield return new WaveTask<TakeCoinsTask>(TaskType.TakeCoins, coins, new() { needCount = coins },
                static task => (task.currentCount, task.currentCount < task.needCount));
        if (wave.takeTrophyCount is > 0 and var trophies && saveState.Castle >= config.data.killTrophy.unlockCastle)
            yield return new WaveTask<TakeTrophyTask>(TaskType.TakeTrophy, trophies, new() { needCount = trophies },
                static task => (task.currentCount, task.currentCount < task.needCount));
        if (wave.dontThrowItems)
            yield return new WaveTask<DontThrowTask>(TaskType.DontThrow);
        if (wave.useOneHand)
            yield return new WaveTask<OneHandTask>(TaskType.OneHand);
        if (wave.noDelaysNeedCount is > 0 and var served)
            yield return new WaveTask<NoDelayTask>(TaskType.NoDelay, served, new() { needCount = served },
                static task => (task.currentCount, task.currentCount < task.needCount));
        if (wave.avoidYellow)
            yield return new WaveTask<AvoidYellowTask>(TaskType.AvoidYellow);
        if (wave.avoidRed)
            yield return new WaveTask<AvoidRedTask>(TaskType.AvoidRed);
        if (wave.maxYellow is > 0 and var yellow)
            yield return new WaveTask<MaxYellowTask>(TaskType.MaxYellow, yellow, new() { maxCount = yellow },
                static task => (task.currentCount, task.currentCount > task.maxCount));
        if (wave.maxRed is > 0 and var red)
            yield return new WaveTask<MaxRedTask>(TaskType.MaxRed, red, new() { maxCount = red },
                static task => (task.currentCount, task.currentCount > task.maxCount));
        if (wave.repairTowersTime is > 0 and var seconds)
            yield return new WaveTask<TowerTask>(TaskType.Tower, (int)seconds, new() { totalTimeForRepair = seconds },
                static task => (task.currentTimeForRepair, task.currentTimeForRepair >= task.totalTimeForRepair));
    }

    /// <param name="tasks">The entity that has the tasks of the battle.</param>
    public abstract void Begin(BattleWorld world, Entity tasks);

    /// <summary>
    /// How much of the amount is done or used up, and whether the wave would be lost if it ended now. A rule without an amount
    /// never counts as failed here: breaking it loses the wave at once.
    /// </summary>
    public abstract (long Count, bool IsFailed) Progress(BattleWorld world, Entity tasks);
}

/// <summary>A task with the component that represents it in a battle.</summary>
public sealed class WaveTask<T>(
    TaskType type, int amount = 0, T component = default, Func<T, (long Count, bool IsFailed)>? progress = null)
    : WaveTask(type, amount) where T : struct
{
    public override void Begin(BattleWorld world, Entity tasks) => world.Set(tasks, component);

    public override (long Count, bool IsFailed) Progress(BattleWorld world, Entity tasks) =>
        progress?.Invoke(world.Get<T>(tasks)) ?? default;
}
