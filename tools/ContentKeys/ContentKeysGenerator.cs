/*
 * Turns the names of additional files and the rows of a text table into C# source during
 * compilation. Initialize sets up two independent pipelines: one gathers all paths, which Below
 * filters and Add writes as nested classes, the other reads the English table, which Texts writes
 * as properties and methods. Both get their identifiers from Pascal, so two names that differ only
 * in separators collide in the generated class.
 */
using System.Collections.Immutable;
using System.Text;
using System.Text.RegularExpressions;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.Text;

namespace Tarrowind.ContentKeys;

/// <summary>
/// Generates typed names for pictures, figures, sounds and texts, so that a missing one is a compiler error:
/// <c>art/icons/gold.svg</c> becomes <c>Sprites.Icons.Gold</c>, <c>sounds/tap.json</c> becomes <c>Sounds.Tap</c>, and the row
/// PROMPT_YES of the texts becomes <c>Texts.PromptYes</c>.
/// </summary>
[Generator]
public sealed class ContentKeysGenerator : IIncrementalGenerator
{
    public void Initialize(IncrementalGeneratorInitializationContext context)
    {
        // Forward slashes let Below search the same way for Windows paths.
        var files = context.AdditionalTextsProvider.Select((file, _) => file.Path.Replace('\\', '/')).Collect();
        context.RegisterSourceOutput(files, (output, paths) =>
        {
            Add(output, "Sprites", "Tarrowind.Engine.Drawing.SpriteId", Below(paths, "/art/", ".svg"));
            Add(output, "Figures", "Tarrowind.Engine.Figures.FigureId", Below(paths, "/figures/", ".svg"));
            Add(output, "Sounds", "Tarrowind.Engine.Sound.SoundId", Below(paths, "/sounds/", ".json"));
        });

        // The output below has a fixed name, which must be unique within a generator, so just one
        // additional file may end like this. An unreadable file counts as empty and gives a class
        // without members.
        var texts = context.AdditionalTextsProvider.Where(file => file.Path.EndsWith("english.tsv"))
            .Select((file, stop) => file.GetText(stop)?.ToString() ?? "");
        context.RegisterSourceOutput(texts, (output, table) =>
            output.AddSource("Texts.g.cs", SourceText.From(Texts(table), Encoding.UTF8)));
    }

    /// <summary>
    /// Cuts a path down to the name that the content is loaded by: /game/content/art/icons/gold.svg
    /// becomes icons/gold. The last match counts, so a parent folder of the same name does no harm.
    /// Sorting keeps the output independent of the order of the files.
    /// </summary>
    private static IEnumerable<string> Below(ImmutableArray<string> paths, string folder, string extension) =>
        from path in paths
        let start = path.LastIndexOf("/content" + folder)
        where start >= 0 && path.EndsWith(extension)
        let first = start + "/content".Length + folder.Length
        let name = path.Substring(first, path.Length - first - extension.Length)
        orderby name
        select name;

    private static void Add(SourceProductionContext output, string root, string type, IEnumerable<string> names)
    {
        var code = new StringBuilder("namespace Tarrowind.Content;\n\n");
        Class(root, "", names.ToList());
        output.AddSource(root + ".g.cs", SourceText.From(code.ToString(), Encoding.UTF8));

        // Calls itself for each subfolder. Members are relative to the current folder, while
        // prefix holds the folders already entered: castle1/towers/burnt ends up as
        // Castle1.Towers.Burnt, but its id keeps the whole path.
        void Class(string name, string prefix, List<string> members)
        {
            code.Append($"public static class {name}\n{{\n");
            // Files directly in this folder become fields. A file must not share its Pascal name
            // with a folder beside it, as a class can't hold a field and a nested class of one
            // name.
            foreach (var member in members.Where(member => !member.Contains('/')))
                code.Append($"    public static readonly {type} {Pascal(member)} = new(\"{prefix}{member}\");\n");
            foreach (var folder in members.Where(member => member.Contains('/')).GroupBy(member => member.Split('/')[0]))
            {
                // The extra 1 drops the slash after the folder's name.
                var inside = folder.Select(member => member.Substring(folder.Key.Length + 1)).ToList();
                Class(Pascal(folder.Key), $"{prefix}{folder.Key}/", inside);
            }

            code.Append("}\n");
        }
    }

    private static string Texts(string table)
    {
        var code = new StringBuilder(
            "namespace Tarrowind.Content;\n\nusing Tarrowind.Engine.Text;\n\npublic static class Texts\n{\n");
        // The first row holds no text and is skipped.
        foreach (var row in table.Split('\n').Skip(1))
        {
            var cells = row.TrimEnd('\r').Split('\t');
            // Names of countries and languages are looked up by their codes, so they need no typed name.
            if (cells.Length < 2 || cells[0].Length == 0 || char.IsLower(cells[0][0]))
                continue;

            // Pascal raises first letters but lowers none, so without this PROMPT_YES would become
            // PROMPTYES.
            var name = Pascal(cells[0].ToLowerInvariant());
            // Counts parameters by the highest placeholder, not by how many there are: "{0} of
            // {2}" gives 3, value0 to value2. Only the single digits 0 to 9 are recognised.
            // Without placeholders the result is 0, and the text becomes a property.
            var values = Regex.Matches(cells[1], @"\{(\d)\}").Cast<Match>().Select(match => match.Groups[1].Value[0] - '0' + 1)
                .DefaultIfEmpty(0).Max();
            // The ampersand goes first, or else the one in &lt; would be escaped again.
            var shown = cells[1].Replace("&", "&amp;").Replace("<", "&lt;");
            code.Append($"    /// <summary>{shown}</summary>\n");
            if (values == 0)
                code.Append($"    public static Phrase {name} => Phrase.Of(\"{cells[0]}\");\n");
            else
            {
                var names = Enumerable.Range(0, values).Select(index => "value" + index).ToList();
                code.Append($"    public static Phrase {name}({string.Join(", ", names.Select(n => "object " + n))}) => ");
                code.Append($"Phrase.Of(\"{cells[0]}\", {string.Join(", ", names)});\n");
            }
        }

        return code.Append("}\n").ToString();
    }

    /// <summary>
    /// Joins the words between separators: button-green becomes ButtonGreen. The name needs at
    /// least one letter or digit, as the first character of the result is read.
    /// </summary>
    private static string Pascal(string name)
    {
        var pascal = string.Concat(Regex.Split(name, "[^A-Za-z0-9]+").Where(word => word.Length > 0)
            .Select(word => char.ToUpperInvariant(word[0]) + word.Substring(1)));
        // An identifier can't start with a digit, so 2x becomes N2x.
        return char.IsDigit(pascal[0]) ? "N" + pascal : pascal;
    }
}
