using System.Collections;
using System.Collections.Specialized;

namespace Tarrowind.Bulwarth.Utilities.Collections;

/// <summary>
/// Key-value pairs in the order they were added. For access by position, use <c>GetAt</c> and <c>SetAt</c>: with int keys, an
/// indexer by position would hide the one by key.
/// </summary>
public sealed class OrderedDictionary<TKey, TValue>
    : System.Collections.Generic.OrderedDictionary<TKey, TValue>, ICollection<KeyValuePair<TKey, TValue>>, IOrderedDictionary
    where TKey : notnull
{
    public OrderedDictionary()
    {
    }

    public OrderedDictionary(int capacity) : this(capacity, null)
    {
    }

    public OrderedDictionary(IEqualityComparer<TKey>? comparer) : this(0, comparer)
    {
    }

    public OrderedDictionary(int capacity, IEqualityComparer<TKey>? comparer) : base(Checked(capacity), comparer)
    {
    }

    object? IDictionary.this[object key]
    {
        get => this[KeyOf(key)];
        set => this[KeyOf(key)] = ValueOf(value);
    }

    object? IOrderedDictionary.this[int index]
    {
        get => GetAt(index).Value;
        set => SetAt(index, ValueOf(value));
    }

    /// <returns>The position of the new pair.</returns>
    public new int Add(TKey key, TValue value)
    {
        base.Add(key, value);
        return Count - 1;
    }

    /// <returns>-1 if the key doesn't exist.</returns>
    public int IndexOfKey(TKey key) => IndexOf(key);

    /// <exception cref="ArgumentNullException">The key doesn't exist.</exception>
    public TValue GetValueByKey(TKey key) => GetAt(PositionOf(key)).Value;

    /// <summary>Replaces the value of a key. Unlike the indexer, this never adds a pair.</summary>
    /// <exception cref="ArgumentNullException">The key doesn't exist.</exception>
    public void WriteValueByKey(TKey key, TValue value) => SetAt(PositionOf(key), value);

    public new void SetAt(int index, TValue value) => base.SetAt(Inside(index), value);

    public new void RemoveAt(int index) => base.RemoveAt(Inside(index));

    /// <summary>Removes the key, even if its value differs from the pair's.</summary>
    bool ICollection<KeyValuePair<TKey, TValue>>.Remove(KeyValuePair<TKey, TValue> pair) => Remove(pair.Key);

    void IDictionary.Add(object key, object? value) => Add(KeyOf(key), ValueOf(value));

    bool IDictionary.Contains(object key) => ContainsKey(KeyOf(key));

    void IDictionary.Remove(object key) => Remove(KeyOf(key));

    void IOrderedDictionary.Insert(int index, object key, object? value) => Insert(index, KeyOf(key), ValueOf(value));

    IDictionaryEnumerator IOrderedDictionary.GetEnumerator() => ((IDictionary)this).GetEnumerator();

    private static int Checked(int capacity) => capacity >= 0
        ? capacity
        : throw new ArgumentOutOfRangeException(nameof(capacity), "'capacity' must be non-negative");

    private static TKey KeyOf(object key)
    {
        ArgumentNullException.ThrowIfNull(key);
        return key is TKey fitting ? fitting : throw new ArgumentException($"'key' must be of type {typeof(TKey)}", nameof(key));
    }

    private static TValue ValueOf(object? value)
    {
        if (value == null && typeof(TValue).IsValueType)
            throw new ArgumentNullException(nameof(value));
        return value is TValue or null
            ? (TValue)value!
            : throw new ArgumentException($"'value' must be of type {typeof(TValue)}", nameof(value));
    }

    private int Inside(int index) => index >= 0 && index < Count
        ? index
        : throw new ArgumentOutOfRangeException(
            nameof(index), "'index' must be non-negative and less than the size of the collection");

    private int PositionOf(TKey key) =>
        IndexOfKey(key) is >= 0 and var index ? index : throw new ArgumentNullException(nameof(key));
}
