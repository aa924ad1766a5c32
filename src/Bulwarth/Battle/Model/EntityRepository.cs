using System.Collections;

namespace Tarrowind.Bulwarth.Common.Repositories;

/// <summary>A record of a scene that others name by its id. No relation to the entities of a battle.</summary>
public abstract class Entity
{
    public long Id { get; init; }
}

/// <summary>Records by id, in the order in which they came.</summary>
public class EntityRepository<T> : IEnumerable<T> where T : Entity
{
    private readonly Dictionary<long, T> entities = [];

    public EntityRepository() { }

    /// <summary>Of two with the same id the later one counts.</summary>
    public EntityRepository(IEnumerable<T> entities)
    {
        foreach (var entity in entities)
            this.entities[entity.Id] = entity;
    }

    /// <exception cref="ArgumentException">The id is taken.</exception>
    public void Add(T entity) => entities.Add(entity.Id, entity);

    public Dictionary<long, T>.ValueCollection.Enumerator GetEnumerator() => entities.Values.GetEnumerator();

    IEnumerator<T> IEnumerable<T>.GetEnumerator() => GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}

/// <summary>The records that a scene was laid out with. Two with the same id are a mistake in its files.</summary>
public class SceneEntityRepository<T> : EntityRepository<T> where T : Entity
{
    public SceneEntityRepository(IEnumerable<T> entities)
    {
        foreach (var entity in entities)
            Add(entity);
    }
}
