using System.IO.Compression;
using System.Text;

namespace Tarrowind.Bundler;

/// <summary>
/// Files that belong together, from a folder or a zip archive. The name of an asset is its path in there without the extension;
/// capital and small letters are the same.
/// </summary>
public sealed class AssetBundleProxy
{
    private readonly Art art;
    private readonly Dictionary<string, byte[]> assets = new(StringComparer.OrdinalIgnoreCase);

    /// <exception cref="IOException">There is no such folder, or it cannot be read.</exception>
    public AssetBundleProxy(string folder, Art art)
    {
        this.art = art;
        foreach (var file in Directory.GetFiles(folder, "*", SearchOption.AllDirectories).Order(StringComparer.Ordinal))
            assets[NameOf(Path.GetRelativePath(folder, file))] = File.ReadAllBytes(file);
    }

    /// <summary>Nothing is unpacked to the disk, so no name in the archive can reach a file there.</summary>
    /// <exception cref="InvalidDataException">This is no zip archive, or a damaged one.</exception>
    public AssetBundleProxy(byte[] archive, Art art)
    {
        this.art = art;
        using var zip = new ZipArchive(new MemoryStream(archive));
        foreach (var entry in zip.Entries.Where(static entry => entry.Name != ""))
        {
            using var packed = entry.Open();
            using var content = new MemoryStream();
            packed.CopyTo(content);
            assets[NameOf(entry.FullName)] = content.ToArray();
        }
    }

    public IReadOnlyCollection<string> GetAllAssetNames() => assets.Keys;

    /// <returns>Null when there is none of this name.</returns>
    public byte[]? LoadAsset(string name) => assets.GetValueOrDefault(name);

    public string? LoadText(string name)
    {
        if (LoadAsset(name) is not { } file)
            return null;
        using var reader = new StreamReader(new MemoryStream(file), Encoding.UTF8);
        return reader.ReadToEnd();
    }

    /// <summary>Draws an SVG file, or reads one of pixels. May be called from any thread.</summary>
    /// <returns>Null when there is none of this name, or it is no picture.</returns>
    public Sprite? LoadSprite(string name) => LoadAsset(name) is { } file ? art.Read(file) : null;

    private static string NameOf(string path) => Path.ChangeExtension(path, null).Replace('\\', '/');
}
