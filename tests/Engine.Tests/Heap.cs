namespace Tarrowind.Engine.Tests;

/// <summary>Measures how much garbage frames leave.</summary>
public static class Heap
{
    /// <param name="play">Called several times, as the first calls compile code and fill caches.</param>
    /// <returns>
    /// The bytes allocated by the most frugal call. If another test causes a collection meanwhile, they include up to a few
    /// thousand of its own.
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
