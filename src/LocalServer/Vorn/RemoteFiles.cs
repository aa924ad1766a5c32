using System.IO.Compression;

namespace Tarrowind.LocalServer.Vorn;

/// <summary>The configuration files that games download. Their version rises whenever their contents change.</summary>
public sealed class RemoteFiles
{
    private readonly string content;
    private readonly string secret;
    private readonly Database database;
    private readonly Dictionary<string, byte[]> replaced = [];
    private Package? package;

    /// <param name="content">The folder that holds <c>config/</c> and <c>texts/</c>.</param>
    internal RemoteFiles(string content, string secret, Database database)
    {
        this.content = content;
        this.secret = secret;
        this.database = database;
    }

    internal byte[] Archive => Current.Archive;

    private Package Current => package ??= Pack();

    /// <summary>From now on, serves <paramref name="text"/> as the file of that name, as if it had been edited.</summary>
    public void Replace(string name, string text) => database.Transact(() =>
    {
        replaced[name] = Encoding.UTF8.GetBytes(text);
        return package = Pack();
    });

    /// <summary>Serves these bytes as the archive, with a matching hash, to test how clients treat a malicious archive.</summary>
    public void ReplaceArchive(byte[] archive) => database.Transact(() =>
        package = Current with { Version = VersionOf(Digests.Md5(archive)), Archive = archive });

    internal JsonObject Describe(Request request, string address, int playerGroup)
    {
        return new JsonObject
        {
            ["version"] = Current.Version,
            ["player_group"] = playerGroup,
            ["hash"] = Hash(Digests.Md5(Current.Archive)),
            ["zip"] = address,
            ["resources_list"] = Current.Files.ToJson(file =>
                new JsonObject { ["filename"] = file.Name, ["hash"] = Hash(file.Md5) }),
        };

        string Hash(string md5)
        {
            var key = Digests.RandomKey(6);
            return $"{key}-{request.CheckValue(key + secret + md5)}";
        }
    }

    private Package Pack()
    {
        var files = new SortedDictionary<string, byte[]>(replaced, StringComparer.Ordinal);
        foreach (var path in Directory.GetFiles(Path.Combine(content, "config"), "*.json"))
            files.TryAdd(Path.GetFileName(path), File.ReadAllBytes(path));
        files.TryAdd("localization.csv", Encoding.UTF8.GetBytes(TableOfTexts()));

        // Anybody may fetch the archive, so the secrets stay out of it.
        files.Remove(Deployment.FileName);

        var archive = new MemoryStream();
        using (var zip = new ZipArchive(archive, ZipArchiveMode.Create))
        {
            foreach (var (name, bytes) in files)
            {
                using var entry = zip.CreateEntry($"Resources/{name}", CompressionLevel.Fastest).Open();
                entry.Write(bytes);
            }
        }

        var digests = files.Select(file => (Name: file.Key, Md5: Digests.Md5(file.Value))).ToArray();
        var contents = string.Concat(digests.Select(file => file.Name + file.Md5));
        return new Package(VersionOf(Digests.Md5(contents)), archive.ToArray(), digests);
    }

    /// <summary>
    /// A CSV table with a row for each key and a column for each language, headed by the first row of the language's file.
    /// </summary>
    private string TableOfTexts()
    {
        var languages = Directory.GetFiles(Path.Combine(content, "texts"), "*.tsv").Order(StringComparer.Ordinal)
            .Select(static file => File.ReadLines(file).Select(static row => row.Split('\t', 2))
                .ToLookup(static row => row[0], static row => row[^1]))
            .ToArray();
        return string.Join('\n', languages.SelectMany(static texts => texts.Select(static text => text.Key)).Distinct()
            .Select(key => string.Join(',', languages.Select(texts => texts[key].FirstOrDefault("")).Prepend(key).Select(Cell))));

        static string Cell(string text) => text.AsSpan().ContainsAny(',', '"') ? $"\"{text.Replace("\"", "\"\"")}\"" : text;
    }

    private long VersionOf(string digest)
    {
        if (database.First<string>("SELECT digest FROM file_sets ORDER BY version DESC LIMIT 1") != digest)
            database.Execute("INSERT INTO file_sets (digest) VALUES (@digest)", new { digest });
        return database.Number("SELECT max(version) FROM file_sets");
    }

    private sealed record Package(long Version, byte[] Archive, (string Name, string Md5)[] Files);
}
