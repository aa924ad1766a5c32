namespace Tarrowind.Bulwarth.Battle.Model;

/// <summary>Everything that stands, walks, burns or counts in one battle, and the time it has lived through.</summary>
public sealed class BattleWorld : EntityWorld
{
    private readonly List<(double Due, Action Step)> followUps = [];
    private readonly Stack<List<Vector3>> usedWays = new();
    private double frameTime;
    private long idCounter;

    /// <summary>Seconds of the current run.</summary>
    public float TimePassed { get; set; }

    /// <summary>Seconds of all completed runs. They stand still while the battle is paused.</summary>
    public double BattleTime { get; private set; }

    /// <summary>Completed runs.</summary>
    public long Tick { get; private set; }

    /// <summary>Each reading uses up an id.</summary>
    public long NextId => idCounter++;

    /// <summary>Every entity of a battle is created here.</summary>
    public Entity NewEntityWithId()
    {
        var entity = Create();
        Get<Id>(entity).id = NextId;
        return entity;
    }

    public void AddToAll<T>(Filter entities) where T : struct
    {
        foreach (var entity in entities)
            Add<T>(entity);
    }

    public void DelFromAll<T>(Filter entities) where T : struct
    {
        foreach (var entity in entities)
            Del<T>(entity);
    }

    /// <summary>A pooled path of one point, for enemies and shots. It returns to the pool on arrival.</summary>
    public List<Vector3> StraightWay(Vector3 to)
    {
        if (!usedWays.TryPop(out var way))
            way = [];
        way.Add(to);
        return way;
    }

    public void UseAgain(List<Vector3> way)
    {
        way.Clear();
        usedWays.Push(way);
    }

    public void IncrementTicks()
    {
        Tick++;
        BattleTime += TimePassed;
    }

    /// <summary>
    /// Runs a step later, between two runs: also during a pause, never after the battle. Its entities may be gone by then.
    /// What the player waits for takes a <see cref="Components.Time.Timer"/> instead.
    /// </summary>
    public void After(float seconds, Action step) => followUps.Add((frameTime + seconds, step));

    /// <summary>Once a frame, whether the rules run or not.</summary>
    public void PlayFollowUps(float seconds)
    {
        frameTime += seconds;
        for (var i = 0; i < followUps.Count; i++)
        {
            var (due, step) = followUps[i];
            if (due > frameTime)
                continue;
            followUps.RemoveAt(i--);
            step();
        }
    }
}
