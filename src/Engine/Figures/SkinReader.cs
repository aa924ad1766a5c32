using System.Text.Json;

namespace Tarrowind.Engine.Figures;

/// <summary>Reads skins, which give a puppet's parts other colours or replace them.</summary>
internal static class SkinReader
{
    private const string OtherParts = "parts";

    /// <param name="skin">Maps old colours to new ones, and may name a file with new drawings for some parts.</param>
    /// <param name="read">Returns the text of a file in the folder of figures.</param>
    public static string?[] Read(JsonElement skin, Puppet puppet, Func<string, string> read)
    {
        var colours = new Recolouring(skin, OtherParts);
        Dictionary<string, string?> others = skin.TryGetProperty(OtherParts, out var file)
            ? PuppetReader.ReadDrawings(read(file.GetString() + ".svg"))
            : [];
        if (others.Keys.FirstOrDefault(other => puppet.IndexOf(other) < 0) is { } unknown)
            throw new FormatException($"there is no part {unknown} to replace");
        return Array.ConvertAll(puppet.Parts, part =>
            part.Drawing is null ? null : colours.Apply(others.GetValueOrDefault(part.Name) ?? part.Drawing));
    }
}
