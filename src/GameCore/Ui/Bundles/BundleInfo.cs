namespace Tarrowind.Bundler;

/// <summary>
/// Describes where to load a bundle from. Two descriptions count as different bundles even if all their values are equal.
/// </summary>
public sealed class BundleInfo(int id, string? name, uint version, bool isLocal, string? localPath)
{
    private string? localPath = localPath;
    private string? remotePath;

    public BundleInfo(JSONNode node) : this(node["id"].AsInt(), node["name"].Text, (uint)node["version"].AsLong(),
        node["is_local"].AsBool(), node["local_path"].Text)
    {
        remotePath = node["remote_path_android"].Text;
        IsForceCached = node["is_force_cached"].AsBool();
    }

    public int Id => id;

    public string? Name { get; private set; } = name;

    /// <summary>When the version changes, the bundle is downloaded again.</summary>
    public uint Version { get; private set; } = version;

    /// <summary>Whether the bundle came with the game.</summary>
    public bool IsLocal { get; private set; } = isLocal;

    /// <summary>Whether to download the bundle when the game starts, not only when it is needed.</summary>
    public bool IsForceCached { get; private set; }

    /// <summary>
    /// A path in the game's own folder if <see cref="IsLocal"/>, otherwise a URL, which may be relative to the server in use.
    /// </summary>
    public string Path => (IsLocal && !string.IsNullOrEmpty(localPath) ? localPath : remotePath) ?? "";

    /// <summary>Takes everything from a newer description of the same bundle.</summary>
    internal void ApplyPatch(BundleInfo patch)
    {
        Name = patch.Name;
        Version = patch.Version;
        IsLocal = patch.IsLocal;
        localPath = patch.localPath;
        remotePath = patch.remotePath;
        IsForceCached = patch.IsForceCached;
    }
}
