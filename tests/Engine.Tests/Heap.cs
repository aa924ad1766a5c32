namespace Tarrowind.Engine.Tests;

/// <summary>Tells what frames leave to the garbage collector.</summary>
public static class Heap
{
    /// <param name="play">Called several times; the first ones compile, and fill what is kept.</param>
    /// <returns>
    /// The bytes of the most frugal call. A collection that another test causes in the middle of a call is counted as well, up to
    /// some thousand bytes.
    /// </returns>
    public static long LeftBy(Action play)
    {
        var least = long.MaxValue;
        for (var attempt = 0; attempt < 8; attempt++)
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            play();
            least = Math.Min(least, GC.GetAllocatedBytesForCurrentThread() - before);
        }

        return least;
    }
}
