using System.Diagnostics;

namespace Tarrowind.Bench;

/// <summary>Prints each figure as soon as it is known.</summary>
internal sealed class Table
{
    private const int Rounds = 200;

    public void Begin(string subject) => Console.WriteLine($"\n{subject,-34} {"usual",10} {"worst",10} {"heap",12}");

    public void Add(string what, string figure) => Console.WriteLine($"  {what,-32} {figure,10}");

    /// <summary>Does something again and again. How long does it take, and how much is left to the garbage collector?</summary>
    /// <param name="act">Is given the number of the round.</param>
    public void Add(string what, Action<int> act, int rounds = Rounds)
    {
        var (milliseconds, bytes) = (new double[rounds], new long[rounds]);
        // Twice, as the first time compiles.
        for (var round = 0; round < rounds * 2; round++)
        {
            var (start, before) = (Stopwatch.GetTimestamp(), GC.GetAllocatedBytesForCurrentThread());
            act(round);
            milliseconds[round % rounds] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
            bytes[round % rounds] = GC.GetAllocatedBytesForCurrentThread() - before;
        }

        Array.Sort(milliseconds);
        Array.Sort(bytes);
        var (usual, worst, heap) = (Time(milliseconds[rounds / 2]), Time(milliseconds[^1]), $"{bytes[rounds / 2]:N0} B");
        Console.WriteLine($"  {what,-32} {usual,10} {worst,10} {heap,12}");
    }

    private static string Time(double milliseconds) =>
        milliseconds < 0.1 ? $"{milliseconds * 1000:0.0} µs" : $"{milliseconds:0.00} ms";
}
