/*
 * Checks that ToImmutable gives a read-only view which follows its source, while Copy gives an
 * array of its own.
 */
using Tarrowind.Utils.Collections;

namespace Tarrowind.GameCore.Tests.Frame;

public class CollectionExtensionsTests
{
    [Fact]
    public void Shows_later_changes_and_allows_none()
    {
        var names = new List<string> { "Ann" };
        var ages = new Dictionary<string, int> { ["Ann"] = 30 };
        var shownNames = names.ToImmutable();
        var shownAges = ages.ToImmutable();

        names.Add("Bob");
        ages["Bob"] = 40;

        Assert.Equal(["Ann", "Bob"], shownNames);
        Assert.Equal(40, shownAges["Bob"]);
        // The casts reach the changing members of the general interfaces, which must refuse at run
        // time.
        Assert.Throws<NotSupportedException>(() => ((IList<string>)shownNames).Add("Eve"));
        Assert.Throws<NotSupportedException>(() => ((IDictionary<string, int>)shownAges).Clear());
    }

    [Fact]
    public void A_copy_keeps_what_the_array_held()
    {
        int[] places = [1, 2];
        var copy = places.Copy();

        places[0] = 9;

        Assert.Equal([1, 2], copy!);
        // Copy accepts a null array and returns null instead of throwing.
        Assert.Null(default(int[]).Copy());
    }
}
