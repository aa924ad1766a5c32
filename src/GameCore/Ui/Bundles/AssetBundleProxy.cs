using System.IO.Compression;
using System.Text;
using Tarrowind.Engine.Hosting;
using Tarrowind.Vorn.Modules.Files;

namespace Tarrowind.Bundler;

/// <summary>
/// A set of files from a folder or zip archive. An asset's name is its relative path without the extension, ignoring case.
/// </summary>
public sealed class AssetBundleProxy
{
    private readonly Dictionary<string, byte[]> assets = new(StringComparer.OrdinalIgnoreCase);
    private readonly Dictionary<string, Task<Sprite?>> sprites = new(StringComparer.OrdinalIgnoreCase);

    /// <exception cref="IOException">The folder is missing, or a file in it can't be read.</exception>
    public AssetBundleProxy(string folder)
    {
        foreach (var file in Directory.GetFiles(folder, "*", SearchOption.AllDirectories).Order(StringComparer.Ordinal))
            assets[NameOf(Path.GetRelativePath(folder, file))] = File.ReadAllBytes(file);
    }

    /// <summary>Unpacks in memory only, so no name in the archive can overwrite a file on the disk.</summary>
    /// <exception cref="InvalidDataException">Not a zip archive, or a damaged or too large one.</exception>
    public AssetBundleProxy(byte[] archive)
    {
        using var zip = new ZipArchive(new MemoryStream(archive));
        if (Unzipper.IsTooLarge(zip))
            throw new InvalidDataException("The archive is too large.");
        foreach (var entry in zip.Entries.Where(static entry => entry.Name != ""))
            assets[NameOf(entry.FullName)] = Unzipper.Unpack(entry);
    }

    /// <summary>Whether all users have released the bundle, and it is now empty.</summary>
    public bool Unloaded { get; private set; }

    public IReadOnlyCollection<string> GetAllAssetNames() => assets.Keys;

    /// <returns>Null if there is no asset with this name.</returns>
    public byte[]? LoadAsset(string name) => assets.GetValueOrDefault(name);

    public string? LoadText(string name)
    {
        if (LoadAsset(name) is not { } file)
            return null;
        using var reader = new StreamReader(new MemoryStream(file), Encoding.UTF8);
        return reader.ReadToEnd();
    }

    /// <summary>
    /// Reads a vector or bitmap picture on another thread. Until the bundle is unloaded, all callers get the same sprite.
    /// </summary>
    /// <returns>Null if there is no asset with this name, or it isn't a usable picture.</returns>
    public Task<Sprite?> LoadSprite(string name, Stage stage)
    {
        if (sprites.TryGetValue(name, out var known))
            return known;
        if (LoadAsset(name) is not { } file)
            return Task.FromResult<Sprite?>(null);
        var art = stage.Library.Art;
        return sprites[name] = stage.Platform.Folder.InBackground(() => art.Read(file));
    }

    /// <summary>Drops the bundle's files and pictures. A picture that is still shown is freed later.</summary>
    internal void Unload()
    {
        Unloaded = true;
        assets.Clear();
        sprites.Clear();
    }

    private static string NameOf(string path) => Path.ChangeExtension(path, null).Replace('\\', '/');
}
