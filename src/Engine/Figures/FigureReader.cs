using System.Text.Json;

namespace Tarrowind.Engine.Figures;

/// <summary>
/// Reads what the JSON files say about puppets: how they stand, look and move. <c>content/figures/README.md</c> explains the
/// format.
/// </summary>
internal sealed class FigureReader(string folder, Problems problems)
{
    private static readonly JsonDocumentOptions lenient = new()
    {
        CommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true,
    };

    private readonly Dictionary<string, JsonElement?> files = [];

    /// <summary>By file and part, the first clip that names the part; null if a puppet that uses the file has the part.</summary>
    private readonly Dictionary<(string File, string Part), string?> named = [];

    /// <returns>The names of puppets that show the same person from another side.</returns>
    public IReadOnlyList<string> Read(Puppet puppet)
    {
        if (Open(puppet.Name) is not { } own)
            return [];

        IReadOnlyList<string> views = [];
        Try(puppet.Name, "stance", () => ReaderFor(puppet, puppet.Name, "stance").Stand(own, puppet.Stance));
        Try(puppet.Name, "skins", () => ReadSkins(own, puppet));
        Try(puppet.Name, "clips", () => ReadClips(own, puppet));
        Try(puppet.Name, "views", () => views = [.. Members(own, "views").Select(view => view.GetString()!)]);
        return views;
    }

    /// <summary>Reports parts that a file names but none of its puppets has: a file may serve several.</summary>
    public void ReportUnknownParts()
    {
        foreach (var ((file, part), clip) in named)
            if (clip != null)
                problems.Add($"figures/{file}.json", $"{clip} names the part {part}, which the drawing does not have");
    }

    private void ReadSkins(JsonElement own, Puppet puppet)
    {
        if (own.TryGetProperty("skins", out var skins))
            foreach (var skin in skins.EnumerateObject())
                Try(puppet.Name, $"skin {skin.Name}", () => puppet.Skins[skin.Name] =
                    SkinReader.Read(skin.Value, puppet, file => File.ReadAllText(Path.Combine(folder, file))));
    }

    /// <summary>Reads the puppet's own clips, then adds missing ones from the file given by "like".</summary>
    private void ReadClips(JsonElement own, Puppet puppet)
    {
        var file = puppet.Name;
        var seen = new HashSet<string>();
        for (JsonElement? book = own; book is { } current && seen.Add(file); book = Open(file))
        {
            if (current.TryGetProperty("clips", out var clips))
                foreach (var clip in clips.EnumerateObject())
                    if (!puppet.Clips.ContainsKey(clip.Name))
                        Try(file, clip.Name, () => puppet.Clips[clip.Name] = ReaderFor(puppet, file, clip.Name).Read(clip.Value));

            if (!current.TryGetProperty("like", out var like))
                return;
            file = like.GetString()!;
        }
    }

    private ClipReader ReaderFor(Puppet puppet, string file, string clip) => new(puppet, part =>
    {
        var index = puppet.IndexOf(part);
        if (index >= 0)
            named[(file, part)] = null;
        else
            named.TryAdd((file, part), clip);
        return index;
    });

    private JsonElement? Open(string name)
    {
        if (files.TryGetValue(name, out var known))
            return known;

        var path = Path.Combine(folder, name + ".json");
        try
        {
            return files[name] = JsonDocument.Parse(File.ReadAllText(path), lenient).RootElement;
        }
        catch (Exception error) when (error is IOException or JsonException)
        {
            problems.Add($"figures/{name}.json", File.Exists(path) ? error.Message : "is missing");
            return files[name] = null;
        }
    }

    private void Try(string file, string what, Action read)
    {
        try
        {
            read();
        }
        catch (Exception error) when (error is FormatException or InvalidOperationException or IOException)
        {
            problems.Add($"figures/{file}.json", $"{what}: {error.Message}");
        }
    }

    private static IEnumerable<JsonElement> Members(JsonElement owner, string list) =>
        owner.TryGetProperty(list, out var members) ? members.EnumerateArray() : [];
}
