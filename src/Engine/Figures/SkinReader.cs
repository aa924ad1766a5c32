using System.Text.Json;
using System.Text.RegularExpressions;

namespace Tarrowind.Engine.Figures;

/// <summary>Draws a puppet's parts in other colours, or puts others in their place.</summary>
internal static partial class SkinReader
{
    /// <param name="skin">New colours by old ones, and a file with new drawings for some parts.</param>
    /// <param name="read">Gives the text of a figure's file.</param>
    public static string?[] Read(JsonElement skin, Puppet puppet, Func<string, string> read)
    {
        var colours = new Dictionary<string, string>(StringComparer.OrdinalIgnoreCase);
        Dictionary<string, string?> others = [];
        foreach (var property in skin.EnumerateObject())
        {
            var value = property.Value.GetString()!;
            if (property.Name == "parts")
                others = PuppetReader.ReadDrawings(read(value + ".svg"));
            else if (Colour().IsMatch(property.Name) && Colour().IsMatch(value))
                colours[property.Name] = value;
            else
                throw new FormatException(
                    $"\"{property.Name}\" should be \"parts\", or one colour like \"#7C5BD0\" in place of another");
        }

        if (others.Keys.FirstOrDefault(other => puppet.IndexOf(other) < 0) is { } unknown)
            throw new FormatException($"there is no part {unknown} to replace");
        return Array.ConvertAll(puppet.Parts, part => part.Drawing is null
            ? null
            : Colour().Replace(others.GetValueOrDefault(part.Name) ?? part.Drawing, Recolour));

        string Recolour(Match colour) => colours.GetValueOrDefault(colour.Value, colour.Value);
    }

    [GeneratedRegex("#[0-9A-Fa-f]{6}")]
    private static partial Regex Colour();
}
