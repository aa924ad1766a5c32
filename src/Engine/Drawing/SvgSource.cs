using System.Text.Json;

namespace Tarrowind.Engine.Drawing;

/// <summary>An SVG text from which a sprite is made.</summary>
/// <param name="Name">The sprite's name.</param>
/// <param name="File">The file to name when a problem is reported.</param>
internal sealed record SvgSource(string Name, string File, Func<string> Read)
{
    /// <summary>Name of the file that lets a folder borrow missing pictures from another folder, in new colours.</summary>
    private const string Colours = "colours.json";

    /// <summary>Name of the group of pictures that is read together.</summary>
    public string Album => AlbumOf(Name);

    /// <summary>Each folder directly below the art folder is an album, and so is each figure.</summary>
    public static string AlbumOf(string sprite)
    {
        const string Figures = "figures/";
        var end = sprite.IndexOf('/', sprite.StartsWith(Figures, StringComparison.Ordinal) ? Figures.Length : 0);
        return end < 0 ? "" : sprite[..end];
    }

    /// <summary>All pictures below the art folder, sorted by path; then the recoloured ones.</summary>
    public static IEnumerable<SvgSource> Below(string folder, Problems problems)
    {
        string[] files = Directory.Exists(folder) ? Directory.GetFiles(folder, "*", SearchOption.AllDirectories) : [];
        files = [.. files.Select(file => Path.GetRelativePath(folder, file).Replace('\\', '/')).Order(StringComparer.Ordinal)];
        var drawn = files.Where(static file => file.EndsWith(".svg", StringComparison.Ordinal))
            .ToDictionary(static file => Path.ChangeExtension(file, null), file => new SvgSource(
                Path.ChangeExtension(file, null), $"art/{file}", () => System.IO.File.ReadAllText(Path.Combine(folder, file))));

        var recoloured = new List<SvgSource>();
        foreach (var file in files.Where(static file => Path.GetFileName(file) == Colours))
        {
            try
            {
                var colours = System.IO.File.ReadAllText(Path.Combine(folder, file));
                recoloured.AddRange(Recolour(drawn, file[..^Colours.Length], colours));
            }
            catch (Exception error) when (error is FormatException or InvalidOperationException or JsonException or IOException)
            {
                problems.Add($"art/{file}", error.Message);
            }
        }

        return drawn.Values.Concat(recoloured);
    }

    private static List<SvgSource> Recolour(Dictionary<string, SvgSource> drawn, string folder, string colours)
    {
        const string Like = "like";
        using var file = JsonDocument.Parse(colours, new JsonDocumentOptions { CommentHandling = JsonCommentHandling.Skip });
        var recolouring = new Recolouring(file.RootElement, Like);
        var model = file.RootElement.TryGetProperty(Like, out var other) ? other.GetString() + "/" : "";
        var pictures = drawn.Values.Where(picture => picture.Name.StartsWith(model, StringComparison.Ordinal)).ToList();
        if (model == "" || pictures.Count == 0)
            throw new FormatException($"\"{Like}\" should name a folder with pictures");
        return
        [
            .. pictures.Select(picture => picture with
            {
                Name = folder + picture.Name[model.Length..], Read = () => recolouring.Apply(picture.Read()),
            }).Where(picture => !drawn.ContainsKey(picture.Name)),
        ];
    }
}
