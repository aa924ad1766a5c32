/*
 * Wraps lists and dictionaries in read-only views that share the caller's storage, and clones
 * arrays where an independent copy is needed.
 */
using System.Collections.ObjectModel;

namespace Tarrowind.Utils.Collections;

/// <summary>A read-only view of a collection. It shows later changes too.</summary>
public sealed class ImmutableList<T>(IList<T> list) : ReadOnlyCollection<T>(list);

/// <inheritdoc cref="ImmutableList{T}"/>
public sealed class ImmutableDictionary<TKey, TValue>(IDictionary<TKey, TValue> dictionary)
    : ReadOnlyDictionary<TKey, TValue>(dictionary) where TKey : notnull;

public static class CollectionExtensions
{
    public static ImmutableList<T> ToImmutable<T>(this IList<T> list) => new(list);

    public static ImmutableDictionary<TKey, TValue> ToImmutable<TKey, TValue>(this IDictionary<TKey, TValue> dictionary)
        where TKey : notnull => new(dictionary);

    /// <summary>
    /// Null gives null. Elements are structs, so replacing one in the copy leaves the source array
    /// alone, but objects they refer to stay shared.
    /// </summary>
    public static T[]? Copy<T>(this T[]? array) where T : struct => (T[]?)array?.Clone();
}
