using System.Diagnostics;

namespace Tarrowind.Bench;

/// <summary>Prints each result as soon as it is known.</summary>
internal sealed class Table
{
    private const int Rounds = 200;

    public void Begin(string subject) =>
        Console.WriteLine($"\n{subject,-34} {"usual",10} {"worst",10} {"processor",10} {"heap",12}");

    public void Add(string what, string figure) => Console.WriteLine($"  {what,-32} {figure,10}");

    /// <summary>Adds the resident memory of a process and, in the column "worst", its peak.</summary>
    public void AddMemory(string what, Process process) =>
        Console.WriteLine($"  {what,-32} {process.WorkingSet64 / 1e6,7:0} MB {process.PeakWorkingSet64 / 1e6,7:0} MB");

    /// <summary>Measures how long an action takes, and how much memory it allocates.</summary>
    /// <param name="act">Receives the number of the round.</param>
    public void Add(string what, Action<int> act, int rounds = Rounds) => Compare(rounds, (what, act));

    /// <summary>Measures several actions in turn, so that whatever else the machine does affects them all alike.</summary>
    public void Compare(int rounds, params (string What, Action<int> Act)[] rivals)
    {
        var measured = Array.ConvertAll(rivals, _ => new Round[rounds]);
        // Plays twice as many rounds, and keeps only the second half: in the first, code is still being compiled.
        for (var round = 0; round < rounds * 2; round++)
            for (var rival = 0; rival < rivals.Length; rival++)
                measured[rival][round % rounds] = Round.Of(rivals[rival].Act, round);

        for (var rival = 0; rival < rivals.Length; rival++)
            Add(rivals[rival].What, measured[rival]);
    }

    public void Add(string what, Round[] rounds)
    {
        var milliseconds = rounds.Select(static round => round.Milliseconds).Order().ToArray();
        var usual = Time(milliseconds[rounds.Length / 2]);
        var worst = Time(milliseconds[^1]);
        var work = Time(rounds.Average(static round => round.ProcessorMilliseconds));
        var heap = $"{rounds.Select(static round => round.Bytes).Order().ElementAt(rounds.Length / 2):N0} B";
        Console.WriteLine($"  {what,-32} {usual,10} {worst,10} {work,10} {heap,12}");
    }

    private static string Time(double milliseconds) =>
        milliseconds < 0.1 ? $"{milliseconds * 1000:0.0} µs" : $"{milliseconds:0.00} ms";

    /// <param name="ProcessorMilliseconds">Of all threads together.</param>
    /// <param name="Bytes">Allocated by the thread that runs the action.</param>
    public readonly record struct Round(double Milliseconds, double ProcessorMilliseconds, long Bytes)
    {
        public static Round Of(Action<int> act, int number)
        {
            var busy = Environment.CpuUsage.TotalTime;
            var before = GC.GetAllocatedBytesForCurrentThread();
            var start = Stopwatch.GetTimestamp();
            act(number);
            return new Round(
                Stopwatch.GetElapsedTime(start).TotalMilliseconds, (Environment.CpuUsage.TotalTime - busy).TotalMilliseconds,
                GC.GetAllocatedBytesForCurrentThread() - before);
        }
    }
}
