using System.IO.Compression;
using System.Text;
using Tarrowind.Vorn;
using Tarrowind.Vorn.Modules.Files;

namespace Tarrowind.GameCore.Features.VornFiles;

/// <summary>Reads configuration files by name. Downloaded files take precedence over those that came with the game.</summary>
/// <param name="folder">Contains the files that came with the game.</param>
/// <param name="getDownloaded">Returns the text of a downloaded file, or null.</param>
/// <param name="findDownloaded">Returns the path of a downloaded file, or null.</param>
/// <param name="decode">Decodes an encoded file. Returns null if it was edited, or if encoded files are switched off.</param>
public sealed class VornFilesFeature(
    string folder, Func<string, string?>? getDownloaded = null, Func<string, string?>? findDownloaded = null,
    Func<string, string?>? decode = null)
    : Feature(FeatureDependencyType.VornFiles, "VornFiles Feature")
{
    /// <summary>The subfolder with the encoded files. A published game also has the plain ones.</summary>
    private const string EncodedFolder = "_VornEnycryptFiles";

    /// <summary>Encodes the game's files for publishing. Does nothing if the backend client doesn't use encoded files.</summary>
    /// <param name="folder">Contains the plain files.</param>
    /// <param name="backend">Says which files to encode, and with which salt.</param>
    public static void Encode(string folder, Configuration backend)
    {
        if (!backend.EncryptionFiles)
            return;
        Directory.CreateDirectory(Path.Combine(folder, EncodedFolder));
        foreach (var name in Directory.GetFiles(folder).Select(Path.GetFileName).OfType<string>())
            if (backend.EncryptionFilesExtensions.Any(name.Contains))
                File.WriteAllText(
                    Path.Combine(folder, EncodedName(name)),
                    EncodedFile.Encode(File.ReadAllBytes(Path.Combine(folder, name)), backend.Salt));
    }

    /// <summary>Empty when the file is neither downloaded nor shipped.</summary>
    public string TextByName(string filename) =>
        GetFileFromVorn(filename)
        ?? (Read(EncodedName(filename)) is { } encoded ? decode?.Invoke(encoded) : null)
        ?? Read(filename)
        ?? "";

    /// <summary>If the file can't be parsed, logs that and returns an absent node.</summary>
    public JSONNode JsonByName(string filename)
    {
        if (!JSONNode.TryParse(TextByName(filename), out var json))
            Logger.Error(Name, $"{filename} cannot be read.");
        return json;
    }

    public string? GetFileFromVorn(string filename) => getDownloaded?.Invoke(filename);

    /// <summary>The file's text as ASCII bytes. Null unless the file was downloaded, even if the game came with a copy.</summary>
    public byte[]? RawByName(string filename) => GetFileFromVorn(filename) is { } text ? Encoding.ASCII.GetBytes(text) : null;

    /// <summary>Looks in a zipped bundle, downloaded or shipped, for the first file whose path contains the name.</summary>
    public byte[]? GetAssetFromBundleByName(string bundleName, string fileName)
    {
        try
        {
            using var bundle = ZipFile.OpenRead(findDownloaded?.Invoke(bundleName) ?? Path.Combine(folder, bundleName));
            using var asset = bundle.Entries.FirstOrDefault(entry =>
                entry.Name != "" && entry.FullName.Contains(fileName, StringComparison.OrdinalIgnoreCase))?.Open();
            using var content = new MemoryStream();
            asset?.CopyTo(content);
            return asset != null ? content.ToArray() : null;
        }
        catch (Exception error) when (error is IOException or InvalidDataException or UnauthorizedAccessException)
        {
            Logger.Error(Name, "Failed to load AssetBundle!");
            return null;
        }
    }

    private static string EncodedName(string filename) =>
        Path.Combine(EncodedFolder, Path.GetFileNameWithoutExtension(filename));

    private string? Read(string name)
    {
        var copy = Path.Combine(folder, name);
        return File.Exists(copy) ? File.ReadAllText(copy) : null;
    }
}

public static class VornFilesFeatureExtensions
{
    public static VornFilesFeature VornFiles(this IFeatureStorage storage) => storage.GetFeature<VornFilesFeature>()!;
}
