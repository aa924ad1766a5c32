namespace Tarrowind.Engine.Entities;

/// <summary>
/// Refers to a set of components in an entity world. Safe to keep: once the entity or its whole world is destroyed,
/// <see cref="IsAlive"/> is false.
/// </summary>
public readonly struct Entity : IEquatable<Entity>
{
    /// <summary>No entity. Never alive.</summary>
    public static readonly Entity None;

    private readonly EntityWorld? world;

    internal Entity(EntityWorld world, int index, int generation)
    {
        this.world = world;
        Index = index;
        Generation = generation;
    }

    public bool IsAlive => world?.IsAlive(this) == true;

    internal int Index { get; }

    /// <summary>Differs each time the index is reused, so that a stale handle never refers to a new entity.</summary>
    internal int Generation { get; }

    public static bool operator ==(Entity left, Entity right) => left.Equals(right);

    public static bool operator !=(Entity left, Entity right) => !left.Equals(right);

    public bool Equals(Entity other) => Index == other.Index && Generation == other.Generation && world == other.world;

    public override bool Equals(object? other) => other is Entity entity && Equals(entity);

    public override int GetHashCode() => HashCode.Combine(Index, Generation);

    public override string ToString() => world == null ? "no entity" : $"entity {Index}.{Generation}";
}
