/*
 * Checks an ordered dictionary whose pairs can be reached by key or by position, above all where
 * the two could be confused. The first test uses int keys that differ from their positions, the
 * second removes whole pairs through ICollection, and the third collects the messages for wrong
 * arguments.
 */
using System.Collections.Specialized;

namespace Tarrowind.Bulwarth.Tests.World;

public class OrderedDictionaryTests
{
    [Fact]
    public void A_key_is_never_taken_for_a_position_and_writing_by_key_adds_nothing()
    {
        var pairs = new Utilities.Collections.OrderedDictionary<int, string> { { 2, "a" }, { 1, "b" } };
        // Add returns the position of the new pair, which is 2 although its key is 0.
        Assert.Equal(2, pairs.Add(0, "c"));
        pairs.Remove(1);

        pairs.WriteValueByKey(0, "d");

        // Key 0 has moved to position 1 by now, so "d" replaces "c"; taken as a position, 0 would
        // have overwritten "a".
        Assert.Equal(["a", "d"], pairs.Values);
        Assert.Equal((1, -1, "a"), (pairs.IndexOfKey(0), pairs.IndexOfKey(1), pairs.GetValueByKey(2)));
        // A missing key is an error for writing as well as for reading; no pair is added.
        Assert.Throws<ArgumentNullException>(() => pairs.WriteValueByKey(1, "e"));
        Assert.Throws<ArgumentNullException>(() => pairs.GetValueByKey(1));
    }

    [Fact]
    public void Removing_a_pair_removes_its_key_whatever_the_value()
    {
        ICollection<KeyValuePair<int, string>> pairs = new Utilities.Collections.OrderedDictionary<int, string> { { 2, "a" } };

        // Only the key decides: 1 is absent although "a" is stored, while 2 is removed although
        // its value is not "b".
        Assert.False(pairs.Remove(new(1, "a")));
        Assert.True(pairs.Remove(new(2, "b")));

        Assert.Empty(pairs);
    }

    [Fact]
    public void Whoever_uses_it_wrongly_is_told_how()
    {
        var pairs = new Utilities.Collections.OrderedDictionary<string, int>(StringComparer.OrdinalIgnoreCase) { { "one", 1 } };
        IOrderedDictionary untyped = pairs;
        Assert.Equal(1, pairs["ONE"]);

        // The calls run only when Assert.Collection goes through the results. Each must throw an
        // ArgumentException or a type derived from it; SetAt(1, 2) does so because the only pair
        // is at position 0.
        var faults = new Action[]
        {
            () => _ = new Utilities.Collections.OrderedDictionary<string, int>(-1),
            () => pairs.RemoveAt(-1),
            () => pairs.SetAt(1, 2),
            () => untyped.Add(2, 2),
            () => untyped.Insert(0, "two", "two"),
        }.Select(static call => Assert.ThrowsAny<ArgumentException>(call).Message);

        // Only the start is compared, since an ArgumentException may add the name of the parameter
        // to its message.
        Assert.Collection(faults,
            fault => Assert.StartsWith("'capacity' must be non-negative", fault),
            fault => Assert.StartsWith("'index' must be non-negative and less than the size of the collection", fault),
            fault => Assert.StartsWith("'index' must be non-negative and less than the size of the collection", fault),
            fault => Assert.StartsWith("'key' must be of type System.String", fault),
            fault => Assert.StartsWith("'value' must be of type System.Int32", fault));
    }
}
