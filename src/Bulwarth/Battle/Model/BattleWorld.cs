namespace Tarrowind.Bulwarth.Battle.Model;

/// <summary>The entities of one battle, and its clock.</summary>
public sealed class BattleWorld : EntityWorld
{
    private readonly List<(double Due, Action Step)> followUps = [];
    private readonly Stack<List<Vector3>> usedWays = new();
    private double frameTime;
    private long idCounter;

    /// <summary>Duration of the current tick, in seconds.</summary>
    public float TimePassed { get; set; }

    /// <summary>Seconds of all completed ticks. Stands still while the battle is paused.</summary>
    public double BattleTime { get; private set; }

    /// <summary>The number of completed ticks.</summary>
    public long Tick { get; private set; }

    /// <summary>A new id each time it is read.</summary>
    public long NextId => idCounter++;

    /// <summary>Creates an entity. Every entity of a battle comes from here, so that it has an id.</summary>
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
    /// A path of a single point, for enemies and shots. It's pooled: <see cref="RecycleWay"/> takes it back on arrival.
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
    /// Runs the step after some seconds, between two ticks. Unlike a <see cref="Components.Time.Timer"/>, it ignores pauses.
    /// Entities that the step uses may be destroyed by then. Leaving the battle cancels it.
    /// </summary>
    public void After(float seconds, Action step) => followUps.Add((frameTime + seconds, step));

    /// <summary>Runs the steps of <see cref="After"/> that are due. Called even while the battle is paused.</summary>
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
