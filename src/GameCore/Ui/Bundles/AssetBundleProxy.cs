using System.IO.Compression;
using System.Text;
using Tarrowind.Engine.Hosting;
using Tarrowind.Vorn.Modules.Files;

namespace Tarrowind.Bundler;

/// <summary>
/// Files that belong together, from a folder or a zip archive. The name of an asset is its path in there without the extension;
/// capital and small letters are the same.
/// </summary>
public sealed class AssetBundleProxy
{
    private readonly Dictionary<string, byte[]> assets = new(StringComparer.OrdinalIgnoreCase);
    private readonly Dictionary<string, Task<Sprite?>> sprites = new(StringComparer.OrdinalIgnoreCase);

    /// <exception cref="IOException">There is no such folder, or it cannot be read.</exception>
    public AssetBundleProxy(string folder)
    {
        foreach (var file in Directory.GetFiles(folder, "*", SearchOption.AllDirectories).Order(StringComparer.Ordinal))
            assets[NameOf(Path.GetRelativePath(folder, file))] = File.ReadAllBytes(file);
    }

    /// <summary>Nothing is unpacked to the disk, so no name in the archive can reach a file there.</summary>
    /// <exception cref="InvalidDataException">This is no zip archive, or a damaged or too large one.</exception>
    public AssetBundleProxy(byte[] archive)
    {
        using var zip = new ZipArchive(new MemoryStream(archive));
        if (Unzipper.IsTooLarge(zip))
            throw new InvalidDataException("The archive is too large.");
        foreach (var entry in zip.Entries.Where(static entry => entry.Name != ""))
            assets[NameOf(entry.FullName)] = Unzipper.Unpack(entry);
    }

    /// <summary>All who used it have given it back. There is nothing in it any more.</summary>
    public bool Unloaded { get; private set; }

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

    /// <summary>
    /// Reads a drawing, or a picture of pixels, on another thread. Until the bundle is unloaded everybody gets the same one.
    /// </summary>
    /// <returns>Null when there is none of this name, or it is no picture.</returns>
    public Task<Sprite?> LoadSprite(string name, Stage stage)
    {
        if (sprites.TryGetValue(name, out var known))
            return known;
        if (LoadAsset(name) is not { } file)
            return Task.FromResult<Sprite?>(null);
        var art = stage.Library.Art;
        return sprites[name] = stage.Platform.Folder.InBackground(() => art.Read(file));
    }

    /// <summary>Forgets all that was loaded from it: what nobody shows any more is free.</summary>
    internal void Unload()
    {
        Unloaded = true;
        assets.Clear();
        sprites.Clear();
    }

    private static string NameOf(string path) => Path.ChangeExtension(path, null).Replace('\\', '/');
}
