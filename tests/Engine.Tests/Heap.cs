namespace Tarrowind.Engine.Tests;

/// <summary>Measures how much garbage frames leave.</summary>
public static class Heap
{
    /// <param name="play">Called several times, as the first calls compile code and fill caches.</param>
    /// <returns>
    /// The fewest bytes that a call allocated. A garbage collection caused by another test can add a few thousand.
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
