using System.Collections;

namespace Tarrowind.Bulwarth.Configuration;

/// <summary>A configuration record that others refer to by its id.</summary>
public interface IBaseEntity
{
    int Id { get; }
}

public abstract class BaseEntity(ConfigNode json) : IBaseEntity
{
    public int Id { get; } = json["id"].Int();
}

/// <summary>Records by id, in the order of their file. If two have the same id, the later one counts.</summary>
public abstract class EntitiesContainer<T> : IEnumerable<T> where T : class, IBaseEntity
{
    private readonly Dictionary<int, T> entities = [];
    private readonly string place;

    /// <param name="json">An array.</param>
    /// <param name="needsOne">Rejects an empty array, which would break the game later.</param>
    protected EntitiesContainer(ConfigNode json, bool needsOne = false)
    {
        place = json.Place;
        foreach (var entity in json.Array(CreateEntity))
        {
            entities[entity.Id] = entity;
            if (FirstEntity == null || entity.Id < FirstEntity.Id)
                FirstEntity = entity;
            LastEntity = entity;
        }

        if (needsOne)
            json.Filled();
    }

    public int Count => entities.Count;

    /// <summary>The record with the smallest id.</summary>
    public T? FirstEntity { get; }

    /// <summary>The last record in the file, whatever its id.</summary>
    public T? LastEntity { get; }

    /// <summary>The record with this id, which must exist.</summary>
    /// <exception cref="ConfigurationException">There is no such record.</exception>
    public T this[int id] => GetById(id) ?? throw new ConfigurationException([$"{place} {id} is missing"]);

    public T? GetById(int id) => entities.GetValueOrDefault(id);

    /// <summary>Adds or replaces a record. <see cref="FirstEntity"/> and <see cref="LastEntity"/> stay as they were.</summary>
    public void SetById(int id, T entity) => entities[id] = entity;

    public Dictionary<int, T>.ValueCollection.Enumerator GetEnumerator() => entities.Values.GetEnumerator();

    IEnumerator<T> IEnumerable<T>.GetEnumerator() => GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    protected abstract T CreateEntity(ConfigNode json);
}
