namespace Tarrowind.Engine.Entities;

/// <summary>
/// Entities and their components, which are plain values. Systems find entities with certain components by
/// <see cref="Filter{T}"/> and change them.
/// </summary>
public class EntityWorld
{
    // Index 0 is never used, so that no entity looks like Entity.None.
    private readonly List<int> generations = [0];
    private readonly Stack<int> free = new();
    private readonly List<Store?> stores = [];
    private readonly List<Filter> filters = [];

    // Filters by the component types they depend on, as most changes concern only a few.
    private readonly List<List<Filter>> followers = [];
    private bool isOver;

    /// <summary>All living entities. For tools: systems find theirs by filters.</summary>
    public IEnumerable<Entity> Entities
    {
        get
        {
            for (var index = 1; index < generations.Count; index++)
                if (new Entity(this, index, generations[index]) is { IsAlive: true } entity)
                    yield return entity;
        }
    }

    public Entity Create()
    {
        if (!free.TryPop(out var index))
        {
            index = generations.Count;
            generations.Add(0);
        }

        // Generations are odd while alive, which saves a second list of flags.
        return new Entity(this, index, ++generations[index]);
    }

    /// <summary>Removes the entity with all its components. Does nothing to a dead one.</summary>
    public void Destroy(Entity entity)
    {
        if (!IsAlive(entity))
            return;
        for (var i = 0; i < stores.Count; i++)
            stores[i]?.Remove(entity.Index);
        for (var i = 0; i < filters.Count; i++)
            filters[i].Follow(entity);
        generations[entity.Index]++;
        free.Push(entity.Index);
    }

    /// <summary>The entity's component. The reference stays valid until the component is removed.</summary>
    /// <exception cref="InvalidOperationException">
    /// The entity is dead or lacks the component. If that may happen, use TryGet.
    /// </exception>
    public ref T Get<T>(Entity entity) where T : struct
    {
        var store = StoreOf<T>();
        if (!IsAlive(entity) || !store.Has(entity.Index))
            throw Missing<T>(entity);
        return ref store.At(entity.Index);
    }

    /// <summary>Adds a marker, or a component with all fields at zero. An existing one keeps its values.</summary>
    public ref T Add<T>(Entity entity) where T : struct
    {
        if (!IsAlive(entity))
            throw Missing<T>(entity);

        var store = StoreOf<T>();
        if (store.Has(entity.Index))
            return ref store.At(entity.Index);

        ref var added = ref store.Add(entity.Index);
        Changed(entity, store.Type);
        return ref added;
    }

    /// <summary>Adds the component or replaces its values.</summary>
    public void Set<T>(Entity entity, in T value) where T : struct => Add<T>(entity) = value;

    public bool Has<T>(Entity entity) where T : struct => IsAlive(entity) && StoreOf<T>().Has(entity.Index);

    public bool TryGet<T>(Entity entity, out T value) where T : struct
    {
        var has = Has<T>(entity);
        value = has ? StoreOf<T>().At(entity.Index) : default;
        return has;
    }

    /// <summary>Removes the component; its values are zero when it is added again. A missing one is no error.</summary>
    public void Del<T>(Entity entity) where T : struct
    {
        var store = StoreOf<T>();
        if (IsAlive(entity) && store.Remove(entity.Index))
            Changed(entity, store.Type);
    }

    /// <summary>Names of the entity's components. For tools and messages.</summary>
    public IEnumerable<string> ComponentsOf(Entity entity) =>
        from store in stores where store != null && Has(entity.Index, store.Type) && IsAlive(entity) select store.Name;

    /// <summary>Begins the description of a filter: <c>world.Filter&lt;Lantern&gt;().Without&lt;GoneOut&gt;()</c>.</summary>
    public FilterQuery Filter<T>() where T : struct => new FilterQuery(this).With<T>();

    /// <summary>From now on, none of the entities is alive.</summary>
    public void End() => isOver = true;

    internal bool IsAlive(Entity entity) =>
        !isOver && entity.Generation % 2 == 1 && generations[entity.Index] == entity.Generation;

    internal bool Has(int index, int type) => type < stores.Count && stores[type]?.Has(index) == true;

    /// <summary>Returns the same filter for equal descriptions.</summary>
    internal Filter FilterFor(int[] with, int[] without)
    {
        foreach (var known in filters)
            if (known.IsFor(with, without))
                return known;

        var filter = new Filter(this, with, without);
        filters.Add(filter);
        foreach (var type in (int[])[.. with, .. without])
            FollowersOf(type).Add(filter);
        foreach (var entity in Entities)
            filter.Follow(entity);
        return filter;
    }

    private InvalidOperationException Missing<T>(Entity entity) => new(entity.IsAlive
        ? $"{entity} has no {typeof(T).Name}, only: {string.Join(", ", ComponentsOf(entity))}."
        : $"{typeof(T).Name} needs a living entity, but got {entity}.");

    private void Changed(Entity entity, int type)
    {
        var following = FollowersOf(type);
        for (var i = 0; i < following.Count; i++)
            following[i].Follow(entity);
    }

    private List<Filter> FollowersOf(int type)
    {
        while (followers.Count <= type)
            followers.Add([]);
        return followers[type];
    }

    private Store<T> StoreOf<T>() where T : struct
    {
        var type = ComponentType<T>.Number;
        while (stores.Count <= type)
            stores.Add(null);
        return (Store<T>)(stores[type] ??= new Store<T>(type));
    }
}
