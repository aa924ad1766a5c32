using System.Security.Cryptography;
using System.Text;
using Tarrowind.GameCore;
using Tarrowind.GameCore.Networking;
using Tarrowind.Vorn.Modules.Files;

namespace Tarrowind.Bundler;

/// <summary>
/// Loads bundles, each once for all who use it at the same time. What was downloaded is kept until there is another version.
/// </summary>
/// <param name="shipped">The folder with the bundles that came with the game.</param>
/// <param name="deployment">Has the server of the others.</param>
public sealed class BundlerManager(string shipped, Deployment deployment) : Component
{
    private const string CacheFolder = "bundles";

    private const int DownloadSeconds = 120;

    private readonly Dictionary<BundleInfo, Use> uses = [];

    /// <summary>Null for a game without bundles.</summary>
    public BundleConfiguration? Configuration { get; set; }

    /// <summary>
    /// Downloads the bundles that are to be at hand from the start. One that cannot be had now is tried again when it is needed.
    /// </summary>
    public async Task PrepareCache()
    {
        foreach (var info in Configuration?.AllBundleInfo.Where(static info => info.IsForceCached).ToList() ?? [])
            UnloadAssetBundle((await LoadAssetBundle(info)).Value);
    }

    /// <summary>
    /// The caller gives the bundle back with <see cref="UnloadAssetBundle"/>. After a failure it may be asked for again.
    /// </summary>
    public async Task<Reply<AssetBundleProxy>> LoadAssetBundle(BundleInfo bundleInfo)
    {
        if (!uses.TryGetValue(bundleInfo, out var use))
        {
            uses.Add(bundleInfo, use = new Use());
            use.Opening = Open(bundleInfo, use);
        }

        use.Users++;
        var opened = await use.Opening;
        use.Bundle = opened.Value;
        // Forgotten before the callers hear of the failure: they may try again at once.
        if (!opened.Succeeded && uses.GetValueOrDefault(bundleInfo) == use)
            uses.Remove(bundleInfo);
        return opened;
    }

    /// <summary>How much of a download is there, from 0 to 1. Null unless the bundle is being downloaded.</summary>
    public float? Progress(BundleInfo bundleInfo) =>
        uses.GetValueOrDefault(bundleInfo) is { Bundle: null, Download: { } download } ? download.Progress : null;

    /// <summary>Gives back one use. Does nothing for a bundle that did not come from here.</summary>
    public void UnloadAssetBundle(AssetBundleProxy? bundle)
    {
        foreach (var (info, use) in uses)
        {
            if (bundle == null || use.Bundle != bundle)
                continue;
            if (--use.Users == 0 && uses.Remove(info))
            {
                bundle.Unload();
                Stage.Unloading.RequestUnload();
            }

            return;
        }
    }

    /// <summary>Deletes what was downloaded for this bundle, in all versions.</summary>
    public void ClearBundleCache(BundleInfo bundleInfo)
    {
        var folder = Stage.Platform.Folder;
        foreach (var kept in folder.List(CacheFolder, $"{KeptName(bundleInfo)}-*"))
            folder.Delete(kept);
    }

    private static string KeptName(BundleInfo info) =>
        Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(info.Path)));

    /// <returns>Null when it has to be downloaded, also because the file has been damaged since.</returns>
    private static AssetBundleProxy? ReadKept(byte[]? archive)
    {
        try
        {
            return archive == null ? null : new AssetBundleProxy(archive);
        }
        catch (InvalidDataException)
        {
            return null;
        }
    }

    private async Task<Reply<AssetBundleProxy>> Open(BundleInfo info, Use use)
    {
        try
        {
            return info.IsLocal
                ? await Stage.Platform.Folder.InBackground(() => ReadShipped(info.Path))
                : await ReadRemote(info, use);
        }
        catch (Exception error)
            when (error is IOException or InvalidDataException or NotSupportedException or UnauthorizedAccessException
                or ArgumentException)
        {
            Logger.Warning(nameof(BundlerManager), $"Bundle {info.Id} \"{info.Name}\": {error.Message}");
            return new Failure(-1, error.Message);
        }
    }

    private AssetBundleProxy ReadShipped(string path)
    {
        // The path may come from a server.
        var root = Path.TrimEndingDirectorySeparator(Path.GetFullPath(shipped));
        var place = Path.GetFullPath(path, root);
        if (!place.StartsWith(root + Path.DirectorySeparatorChar, StringComparison.Ordinal))
            throw new IOException($"{path} is not in the game's folder.");
        return Directory.Exists(place) ? new AssetBundleProxy(place) : new AssetBundleProxy(File.ReadAllBytes(place));
    }

    private async Task<AssetBundleProxy> ReadRemote(BundleInfo info, Use use)
    {
        var folder = Stage.Platform.Folder;
        var kept = $"{CacheFolder}/{KeptName(info)}-{info.Version}.zip";
        if (await folder.InBackground(() => ReadKept(folder.Read(kept))) is { } bundle)
            return bundle;

        use.Download = new NetworkBytesRequest(deployment.Resolve(info.Path))
        {
            RequestTimeout = DownloadSeconds, MostBytes = Unzipper.MaxBytes,
        };
        var download = await use.Download.Send(this);
        var archive = download.Value ?? throw new IOException($"{info.Path} gives no file: {download.Code} {download.Message}");
        return await folder.InBackground(() =>
        {
            var fresh = new AssetBundleProxy(archive);
            ClearBundleCache(info);
            folder.Write(kept, archive);
            return fresh;
        });
    }

    private sealed class Use
    {
        public Task<Reply<AssetBundleProxy>> Opening = null!;
        public NetworkBytesRequest? Download;
        public AssetBundleProxy? Bundle;
        public int Users;
    }
}
