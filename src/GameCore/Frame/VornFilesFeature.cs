using System.IO.Compression;
using System.Text;

namespace Tarrowind.GameCore.Features.VornFiles;

/// <summary>
/// Has the configuration files by their names. What the backend has downloaded goes before the copies that came with the game.
/// </summary>
/// <param name="folder">With the copies.</param>
/// <param name="getDownloaded">The text of a downloaded file, or null; without a backend there are none.</param>
/// <param name="findDownloaded">The path of a downloaded file, or null.</param>
public sealed class VornFilesFeature(
    string folder, Func<string, string?>? getDownloaded = null, Func<string, string?>? findDownloaded = null)
    : Feature(FeatureDependencyType.VornFiles, "VornFiles Feature")
{
    /// <summary>Empty when the file is neither downloaded nor shipped.</summary>
    public string TextByName(string filename)
    {
        var copy = Path.Combine(folder, filename);
        return GetFileFromVorn(filename) ?? (File.Exists(copy) ? File.ReadAllText(copy) : "");
    }

    public string? GetFileFromVorn(string filename) => getDownloaded?.Invoke(filename);

    /// <summary>The bytes of a downloaded file; no copy stands in for it.</summary>
    public byte[]? RawByName(string filename) => GetFileFromVorn(filename) is { } text ? Encoding.ASCII.GetBytes(text) : null;

    /// <summary>The first file of a zipped bundle, downloaded or shipped, whose path contains the name.</summary>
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
}

public static class VornFilesFeatureExtensions
{
    public static VornFilesFeature VornFiles(this IFeatureStorage storage) => storage.GetFeature<VornFilesFeature>()!;
}
