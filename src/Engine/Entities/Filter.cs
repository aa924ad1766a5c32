namespace Tarrowind.Engine.Entities;

/// <summary>Describes a filter. It converts implicitly to the <see cref="Filter"/> itself.</summary>
public readonly struct FilterQuery
{
    private readonly EntityWorld world;
    private readonly int[] with, without;

    internal FilterQuery(EntityWorld world) : this(world, [], []) { }

    private FilterQuery(EntityWorld world, int[] with, int[] without)
    {
        this.world = world;
        this.with = with;
        this.without = without;
    }

    public static implicit operator Filter(FilterQuery query) => query.world.FilterFor(query.with, query.without);

    public FilterQuery With<T>() where T : struct => new(world, [.. with, ComponentType<T>.Number], without);

    public FilterQuery Without<T>() where T : struct => new(world, with, [.. without, ComponentType<T>.Number]);
}

/// <summary>
/// The living entities with a certain set of components, the latest match last. A <c>foreach</c> over a filter may change
/// anything: the filter only updates when the loop ends.
/// </summary>
public sealed class Filter
{
    private readonly EntityWorld world;
    private readonly int[] with, without;
    private readonly List<Entity> entities = [];
    private readonly List<(Entity Entity, bool Enters)> later = [];
    private bool[] holds = new bool[64];
    private int walks;

    internal Filter(EntityWorld world, int[] with, int[] without)
    {
        this.world = world;
        this.with = [.. with.Distinct().Order()];
        this.without = [.. without.Distinct().Order()];
    }

    public int Count => entities.Count;

    public bool IsEmpty => entities.Count == 0;

    /// <summary>The first entity, or <see cref="Entity.None"/> if the filter is empty.</summary>
    public Entity First => entities.Count > 0 ? entities[0] : Entity.None;

    public bool Contains(Entity entity) => entities.Contains(entity);

    public Walk GetEnumerator() => new(this);

    internal bool IsFor(int[] otherWith, int[] otherWithout) =>
        with.SequenceEqual(otherWith.Distinct().Order()) && without.SequenceEqual(otherWithout.Distinct().Order());

    /// <summary>Call after the entity's components have changed.</summary>
    internal void Follow(Entity entity)
    {
        var matches = Matches(entity.Index);
        if (walks > 0)
            later.Add((entity, matches));
        else
            Follow(entity, matches);
    }

    private void Follow(Entity entity, bool matches)
    {
        if (entity.Index >= holds.Length)
            Array.Resize(ref holds, Math.Max(entity.Index + 1, holds.Length * 2));
        if (holds[entity.Index] == matches)
            return;

        holds[entity.Index] = matches;
        if (matches)
            entities.Add(entity);
        else
            entities.Remove(entity);
    }

    private bool Matches(int index)
    {
        foreach (var type in with)
            if (!world.Has(index, type))
                return false;
        foreach (var type in without)
            if (world.Has(index, type))
                return false;
        return true;
    }

    private void EndWalk()
    {
        if (--walks > 0)
            return;
        for (var i = 0; i < later.Count; i++)
            Follow(later[i].Entity, later[i].Enters);
        later.Clear();
    }

    /// <summary>The enumerator for <c>foreach</c>. Skips entities that were destroyed since the loop began.</summary>
    public struct Walk : IDisposable
    {
        private readonly Filter filter;
        private int at = -1;

        internal Walk(Filter filter)
        {
            this.filter = filter;
            filter.walks++;
        }

        public readonly Entity Current => filter.entities[at];

        public bool MoveNext()
        {
            while (++at < filter.entities.Count)
                if (filter.entities[at].IsAlive)
                    return true;
            return false;
        }

        public readonly void Dispose() => filter.EndWalk();
    }
}
