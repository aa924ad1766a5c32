namespace Tarrowind.Bundler;

/// <summary>Where a bundle can be loaded from. Two of these are two bundles, even with equal values.</summary>
public sealed class BundleInfo(int id, string? name, uint version, bool isLocal, string? localPath)
{
    private readonly string? remotePath;

    public BundleInfo(JSONNode node) : this(node["id"].AsInt(), node["name"].Text, (uint)node["version"].AsLong(),
        node["is_local"].AsBool(), node["local_path"].Text) =>
        (remotePath, IsForceCached) = (node["remote_path_android"].Text, node["is_force_cached"].AsBool());

    public int Id => id;

    public string? Name => name;

    /// <summary>When it changes, the bundle is downloaded again.</summary>
    public uint Version => version;

    /// <summary>It came with the game.</summary>
    public bool IsLocal => isLocal;

    /// <summary>It is downloaded when the game starts, so that it is at hand when somebody asks for it.</summary>
    public bool IsForceCached { get; }

    /// <summary>In the game's own folder, or an address. A relative one belongs to the server in use.</summary>
    public string Path => (isLocal && !string.IsNullOrEmpty(localPath) ? localPath : remotePath) ?? "";
}
