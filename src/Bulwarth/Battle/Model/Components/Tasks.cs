namespace Tarrowind.Bulwarth.Battle.Model.Components.Tasks;

// The wave's tasks, all on a single entity. A wave without tasks has no such entity.

public struct Task;

/// <summary>The battle is lost, and its failed tasks are in <see cref="BattleState.failedTasks"/>.</summary>
public struct TaskFailed;

public struct TakeCoinsTask
{
    public int currentCount, needCount;
}

public struct TakeTrophyTask
{
    public int currentCount, needCount;
}

/// <summary>Serve defenders while they are green.</summary>
public struct NoDelayTask
{
    public int currentCount, needCount;
}

/// <summary>Keep one hand free.</summary>
public struct OneHandTask;

public struct DontThrowTask;

/// <summary>Limits how many seconds towers may be broken in total.</summary>
public struct TowerTask
{
    public long currentTimeForRepair, totalTimeForRepair;
}

public struct AvoidYellowTask;

public struct AvoidRedTask;

public struct MaxYellowTask
{
    public int currentCount, maxCount;
}

public struct MaxRedTask
{
    public int currentCount, maxCount;
}

/// <summary>
/// The wave's tasks count this: loot that was picked up, a defender who has just changed colour, or a tower that isn't
/// repaired yet.
/// </summary>
public struct TookForTask;

/// <summary>The defender was served while green. Not counted by the task yet.</summary>
public struct GotWithoutDelay;
