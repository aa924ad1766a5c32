using System.Diagnostics;

namespace Tarrowind.Bench;

/// <summary>Prints each figure as soon as it is known.</summary>
internal sealed class Table
{
    private const int Rounds = 200;

    public void Begin(string subject) =>
        Console.WriteLine($"\n{subject,-34} {"usual",10} {"worst",10} {"processor",10} {"heap",12}");

    public void Add(string what, string figure) => Console.WriteLine($"  {what,-32} {figure,10}");

    /// <summary>Does something again and again. How long does it take, and how much is left to the garbage collector?</summary>
    /// <param name="act">Is given the number of the round.</param>
    public void Add(string what, Action<int> act, int rounds = Rounds) => Compare(rounds, (what, act));

    /// <summary>The same for several that take turns, so that whatever else the machine does meets them all alike.</summary>
    public void Compare(int rounds, params (string What, Action<int> Act)[] rivals)
    {
        var milliseconds = Array.ConvertAll(rivals, _ => new double[rounds]);
        var bytes = Array.ConvertAll(rivals, _ => new long[rounds]);
        var processor = new TimeSpan[rivals.Length];
        // Twice, as the first time compiles.
        for (var round = 0; round < rounds * 2; round++)
        {
            for (var rival = 0; rival < rivals.Length; rival++)
            {
                var (start, before) = (Stopwatch.GetTimestamp(), GC.GetAllocatedBytesForCurrentThread());
                var busy = Environment.CpuUsage.TotalTime;
                rivals[rival].Act(round);
                milliseconds[rival][round % rounds] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
                if (round >= rounds)
                    processor[rival] += Environment.CpuUsage.TotalTime - busy;
                bytes[rival][round % rounds] = GC.GetAllocatedBytesForCurrentThread() - before;
            }
        }

        for (var rival = 0; rival < rivals.Length; rival++)
        {
            Array.Sort(milliseconds[rival]);
            Array.Sort(bytes[rival]);
            var (usual, worst) = (Time(milliseconds[rival][rounds / 2]), Time(milliseconds[rival][^1]));
            var work = Time(processor[rival].TotalMilliseconds / rounds);
            var heap = $"{bytes[rival][rounds / 2]:N0} B";
            Console.WriteLine($"  {rivals[rival].What,-32} {usual,10} {worst,10} {work,10} {heap,12}");
        }
    }

    private static string Time(double milliseconds) =>
        milliseconds < 0.1 ? $"{milliseconds * 1000:0.0} µs" : $"{milliseconds:0.00} ms";
}
