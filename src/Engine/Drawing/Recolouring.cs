using System.Text.Json;
using System.Text.RegularExpressions;

namespace Tarrowind.Engine.Drawing;

/// <summary>
/// Replaces colours in drawings. A JSON object gives the new colour for each old one, and may have one field for other data.
/// </summary>
internal sealed partial class Recolouring
{
    private readonly Dictionary<string, string> colours = new(StringComparer.OrdinalIgnoreCase);

    /// <param name="other">Name of the field that is no colour.</param>
    /// <exception cref="FormatException">A field that should be a colour isn't one.</exception>
    public Recolouring(JsonElement file, string other)
    {
        foreach (var member in file.EnumerateObject().Where(member => member.Name != other))
        {
            var colour = member.Value.GetString() ?? "";
            if (!Colour().IsMatch(member.Name) || !Colour().IsMatch(colour))
                throw new FormatException(
                    $"\"{member.Name}\" should be \"{other}\", or one colour like \"#7C5BD0\" in place of another");
            colours[member.Name] = colour;
        }
    }

    /// <param name="drawing">An SVG text.</param>
    public string Apply(string drawing) =>
        Colour().Replace(drawing, old => colours.GetValueOrDefault(old.Value, old.Value));

    [GeneratedRegex("#[0-9A-Fa-f]{6}")]
    private static partial Regex Colour();
}
