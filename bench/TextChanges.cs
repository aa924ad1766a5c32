using System.Diagnostics;
using Tarrowind.Content;
using Tarrowind.Engine.Hosting;
using Tarrowind.Engine.Text;

namespace Tarrowind.Bench;

/// <summary>What it costs a label to be told something new, up to letters that are ready to be painted.</summary>
internal static class TextChanges
{
    private const int Changes = 2_000;

    private static readonly string letter = string.Concat(Enumerable.Repeat("The commandant carries bottles to the archers. ", 8));

    public static void Measure()
    {
        Play("a new number", new Label(), number => $"{number}");
        Play("a new text with a number", new Label(), number => Texts.PluralDays(number));
        Play("a new letter of 376 signs", new Label { Width = 300 }, number => $"{number % 10}{letter}");
    }

    private static void Play(string what, Label label, Func<int, Phrase> say)
    {
        new HeadlessHost(new Library(Library.Folder, DeviceScreen.SmallestStep)).Show(label);
        var (microseconds, bytes) = (new double[Changes], new long[Changes]);
        // Twice, as the first round compiles.
        for (var change = 0; change < Changes * 2; change++)
        {
            var (start, heap) = (Stopwatch.GetTimestamp(), GC.GetAllocatedBytesForCurrentThread());
            label.Text = say(change);
            _ = label.Size;
            microseconds[change % Changes] = Stopwatch.GetElapsedTime(start).TotalMicroseconds;
            bytes[change % Changes] = GC.GetAllocatedBytesForCurrentThread() - heap;
        }

        Array.Sort(microseconds);
        Array.Sort(bytes);
        Console.WriteLine($"{what,-30} {microseconds[Changes / 2],8:0.0} µs, {bytes[Changes / 2]:N0} bytes");
    }
}
