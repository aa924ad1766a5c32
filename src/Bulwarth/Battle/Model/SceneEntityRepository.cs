using System.Collections;

namespace Tarrowind.Bulwarth.Common.Repositories;

/// <summary>A record of a scene that others name by its id. No relation to the entities of a battle.</summary>
public abstract class Entity
{
    public long Id { get; init; }
}

/// <summary>The records that a scene was laid out with, in the order of its file.</summary>
/// <exception cref="ArgumentException">Two have the same id.</exception>
public sealed class SceneEntityRepository<T>(IEnumerable<T> entities) : IEnumerable<T> where T : Entity
{
    private readonly Dictionary<long, T> byId = entities.ToDictionary(static entity => entity.Id);

    public IEnumerator<T> GetEnumerator() => byId.Values.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
