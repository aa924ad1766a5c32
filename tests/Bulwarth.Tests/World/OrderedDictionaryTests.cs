namespace Tarrowind.Bulwarth.Tests.World;

public class OrderedDictionaryTests
{
    [Fact]
    public void A_key_is_never_taken_for_a_position_and_writing_by_key_adds_nothing()
    {
        var pairs = new Utilities.Collections.OrderedDictionary<int, string> { { 2, "a" }, { 1, "b" } };
        Assert.Equal(2, pairs.Add(0, "c"));
        pairs.Remove(1);

        pairs.WriteValueByKey(0, "d");

        Assert.Equal(["a", "d"], pairs.Values);
        Assert.Equal((1, -1, "a"), (pairs.IndexOfKey(0), pairs.IndexOfKey(1), pairs.GetValueByKey(2)));
        Assert.Throws<ArgumentNullException>(() => pairs.WriteValueByKey(1, "e"));
        Assert.Throws<ArgumentNullException>(() => pairs.GetValueByKey(1));
    }
}
