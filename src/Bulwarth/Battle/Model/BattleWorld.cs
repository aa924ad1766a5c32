namespace Tarrowind.Bulwarth.Battle.Model;

/// <summary>The entities of one battle, and its clock.</summary>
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
        Set(entity, new Id { id = NextId });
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

    /// <summary>
    /// A path of one point for enemies and shots, from a pool. <see cref="RecycleWay"/> takes it back on arrival.
    /// </summary>
    public List<Vector3> StraightWay(Vector3 to)
    {
        if (!usedWays.TryPop(out var way))
            way = [];
        way.Add(to);
        return way;
    }

    public void RecycleWay(List<Vector3> way)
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
    /// Runs the step after so many seconds, between two runs of the rules. A pause does not delay it, the end of the battle
    /// cancels it, and the entities that it uses may be gone by then. What the player waits for takes a <see
    /// cref="Components.Time.Timer"/> instead.
    /// </summary>
    public void After(float seconds, Action step) => followUps.Add((frameTime + seconds, step));

    /// <summary>Before each run, and when the rules do not run too.</summary>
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
