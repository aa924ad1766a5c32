namespace Tarrowind.Engine.Drawing;

/// <summary>An SVG text from which a sprite is made.</summary>
/// <param name="Name">The sprite's name.</param>
/// <param name="File">Where faults in it are looked for.</param>
internal sealed record SvgSource(string Name, string File, Func<string> Read)
{
    /// <summary>The pictures that are read together with it.</summary>
    public string Album => AlbumOf(Name);

    /// <summary>Each folder directly below the art folder is an album, and so is each figure.</summary>
    public static string AlbumOf(string sprite)
    {
        const string Figures = "figures/";
        var end = sprite.IndexOf('/', sprite.StartsWith(Figures, StringComparison.Ordinal) ? Figures.Length : 0);
        return end < 0 ? "" : sprite[..end];
    }

    /// <summary>All files below the art folder, those of one folder side by side.</summary>
    public static IEnumerable<SvgSource> Below(string folder)
    {
        var files = Directory.Exists(folder) ? Directory.GetFiles(folder, "*.svg", SearchOption.AllDirectories) : [];
        Array.Sort(files, StringComparer.Ordinal);
        foreach (var file in files)
        {
            var name = Path.GetRelativePath(folder, file).Replace('\\', '/');
            yield return new SvgSource(Path.ChangeExtension(name, null), $"art/{name}", () => System.IO.File.ReadAllText(file));
        }
    }
}
