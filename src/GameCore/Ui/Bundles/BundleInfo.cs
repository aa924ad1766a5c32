namespace Tarrowind.Bundler;

/// <summary>Where a bundle can be loaded from. Two of these are two bundles, even with equal values.</summary>
public sealed class BundleInfo(int id, string? name, uint version, bool isLocal, string? localPath)
{
    private readonly string? remotePath;

    public BundleInfo(JSONNode node) : this(node["id"].AsInt(), node["name"].Text, (uint)node["version"].AsLong(),
        node["is_local"].AsBool(), node["local_path"].Text) =>
        remotePath = node["remote_path_android"].Text;

    public int Id => id;

    public string? Name => name;

    /// <summary>When it changes, the bundle is downloaded again.</summary>
    public uint Version => version;

    /// <summary>It came with the game.</summary>
    public bool IsLocal => isLocal;

    /// <summary>In the game's own folder, or an address.</summary>
    public string Path => (isLocal && !string.IsNullOrEmpty(localPath) ? localPath : remotePath) ?? "";
}
