using System.Globalization;
using System.Text;
using Tarrowind.Engine.Hosting;

namespace Tarrowind.Engine.Text;

/// <summary>The table of texts in the player's language.</summary>
public sealed class Terms
{
    private readonly Dictionary<string, string> texts = [];
    private readonly Problems problems;

    public Terms(string folder, Problems problems)
    {
        this.problems = problems;
        var file = Path.Combine(folder, "english.tsv");
        if (!File.Exists(file))
            return;
        foreach (var row in File.ReadLines(file).Skip(1))
            if (row.IndexOf('\t') is > 0 and var tab)
                texts[row[..tab]] = row[(tab + 1)..];
    }

    /// <summary>The words that the player reads.</summary>
    public string Say(in Phrase phrase)
    {
        if (!phrase.IsKey)
            return phrase.Text;
        if (!texts.TryGetValue(phrase.Text, out var text))
        {
            // Shown as the key from now on, and reported only once.
            texts[phrase.Text] = text = phrase.Text;
            problems.Add("texts/english.tsv", $"{phrase.Text} is missing");
        }

        return phrase.Values.Length == 0 ? text : Fill(text, phrase.Values);
    }

    private static string Fill(string text, object[] values)
    {
        var filled = new StringBuilder(text);
        for (var i = 0; i < values.Length; i++)
            filled.Replace($"{{{i}}}", Convert.ToString(values[i], CultureInfo.InvariantCulture));
        return filled.ToString();
    }
}
