namespace Tarrowind.Bulwarth.Utilities.Collections;

/// <summary>
/// Pairs in the order in which they were added. Positions go through <c>GetAt</c> and <c>SetAt</c>: with int keys, an indexer by
/// position would hide the one by key.
/// </summary>
public sealed class OrderedDictionary<TKey, TValue> : System.Collections.Generic.OrderedDictionary<TKey, TValue>
    where TKey : notnull
{
    /// <returns>The position of the new pair.</returns>
    public new int Add(TKey key, TValue value)
    {
        base.Add(key, value);
        return Count - 1;
    }

    /// <returns>-1 for a key that is not there.</returns>
    public int IndexOfKey(TKey key) => IndexOf(key);

    /// <exception cref="ArgumentNullException">The key is not there.</exception>
    public TValue GetValueByKey(TKey key) => GetAt(PositionOf(key)).Value;

    /// <summary>Unlike the indexer it never adds a pair.</summary>
    /// <exception cref="ArgumentNullException">The key is not there.</exception>
    public void WriteValueByKey(TKey key, TValue value) => SetAt(PositionOf(key), value);

    private int PositionOf(TKey key) =>
        IndexOfKey(key) is >= 0 and var index ? index : throw new ArgumentNullException(nameof(key));
}
