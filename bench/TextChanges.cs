/*
 * Gives one label a new text in every round and times the change together with the layout.
 */
using Tarrowind.Engine.Text;

namespace Tarrowind.Bench;

/// <summary>Measures how long a label takes to lay out a new text.</summary>
internal static class TextChanges
{
    /// <summary>
    /// Table passes 0 to 3999 and keeps the second half, so the measured numbers all have four
    /// digits.
    /// </summary>
    private const int Changes = 2_000;

    private static readonly string letter =
        string.Concat(Enumerable.Repeat("The commandant carries bottles to the archers. ", 8));

    public static void Measure(Table table)
    {
        Play(table, "a new number", new Label(), number => $"{number}");
        Play(table, "a new text with a number", new Label(), number => Texts.PluralDays(number));
        // The changing first digit makes each letter differ from the one before.
        Play(table, "a new letter of 376 signs", new Label { Width = 300 }, number => $"{number % 10}{letter}");
    }

    private static void Play(Table table, string what, Label label, Func<int, Phrase> say)
    {
        var host = new HeadlessHost(new Library(Library.Folder, DeviceScreen.SmallestStep));
        host.Show(label);
        table.Add(what, change =>
        {
            label.Text = say(change);
            // Asks for the size so that the layout falls into the measured time.
            _ = label.Size;
        }, Changes);
        host.Close();
    }
}
