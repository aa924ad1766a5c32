/*
 * Walks through the table once, character by character, and hands out a row as soon as its line
 * ends.
 */
using System.Text;

namespace Tarrowind.Engine.Text;

/// <summary>Reads comma-separated tables, with quotes around cells that contain commas, quotes or line breaks.</summary>
internal static class CommaTable
{
    public static IEnumerable<List<string>> Rows(string table)
    {
        var row = new List<string>();
        var cell = new StringBuilder();
        var quoted = false;
        // The step past the end acts as a line break, so that a last row without one is still
        // delivered.
        for (var i = 0; i <= table.Length; i++)
        {
            var character = i < table.Length ? table[i] : '\n';
            // Two quotes inside a quoted cell stand for one: "a ""b""" becomes a "b".
            if (character == '"' && quoted && i + 1 < table.Length && table[i + 1] == '"')
            {
                cell.Append('"');
                i++;
            }
            else if (character == '"')
            {
                quoted = !quoted;
            }
            else if (i < table.Length && (quoted || character is not (',' or '\n' or '\r')))
            {
                cell.Append(character);
            }
            else if (character != '\r')
            {
                row.Add(cell.ToString());
                cell.Clear();
                if (character == ',')
                    continue;
                // Lines with a single cell, blank ones included, are left out.
                if (row.Count > 1)
                    yield return row;
                row = [];
            }
        }
    }
}
