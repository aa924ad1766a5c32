namespace Tarrowind.Bulwarth.Battle.Model.Components.Tasks;

// What the wave asks for. All of it lies on one entity; a wave without tasks has none.

public struct Task;

/// <summary>A task has failed, and the battle's state lists it already.</summary>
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

/// <summary>Seconds of the battle that all towers together may lie broken.</summary>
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
/// Not counted yet. On loot that was picked up, and on a defender that has just changed its colour. A broken tower keeps it
/// as long as its time counts.
/// </summary>
public struct TookForTask;

/// <summary>The defender was served while it was green. Not counted yet.</summary>
public struct GotWithoutDelay;
