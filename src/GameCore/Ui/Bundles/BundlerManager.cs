using System.Security.Cryptography;
using System.Text;
using Tarrowind.GameCore;
using Tarrowind.GameCore.Networking;
using Tarrowind.Vorn.Modules.Files;

namespace Tarrowind.Bundler;

/// <summary>
/// Loads bundles, and shares each one between its users. Downloads are kept until the version changes.
/// </summary>
/// <param name="shipped">The folder with the bundles that came with the game.</param>
/// <param name="deployment">Resolves the relative URLs of bundles to download.</param>
public sealed class BundlerManager(string shipped, Deployment deployment) : Component
{
    private const string CacheFolder = "bundles";

    private const int DownloadSeconds = 120;

    private readonly Dictionary<BundleInfo, Use> uses = [];

    /// <summary>Raised when <see cref="PrepareCache"/> begins, and when it ends.</summary>
    public event Action<BundlerEventArgs>? OnCachingStateChanged;

    /// <summary>Reports the progress of <see cref="PrepareCache"/>, bundle by bundle.</summary>
    public event Action<CachingStatusEventArgs>? OnCachingItemStatusChanged;

    /// <summary>Null for a game without bundles.</summary>
    public BundleConfiguration? Configuration { get; set; }

    public bool OnCachePreparing { get; private set; }

    /// <summary>All bundles with <see cref="BundleInfo.IsForceCached"/> are ready.</summary>
    public bool CachePrepared { get; private set; }

    /// <summary>How many bundles <see cref="PrepareCache"/> is preparing; 0 when it isn't running.</summary>
    public int CacheItemCount { get; private set; }

    /// <summary>
    /// Prepares all bundles with <see cref="BundleInfo.IsForceCached"/>. A bundle that fails is tried again when it is needed.
    /// Further calls do nothing, unless the last one has failed.
    /// </summary>
    public async Task PrepareCache()
    {
        if (OnCachePreparing || CachePrepared || Configuration == null)
            return;
        var wanted = Configuration.AllBundleInfo.Where(static info => info.IsForceCached).ToList();
        OnCachePreparing = true;
        CacheItemCount = wanted.Count;
        OnCachingStateChanged?.Invoke(new BundlerEventArgs(IsStarted: true));
        var missing = 0;
        for (var i = 0; i < wanted.Count; i++)
            missing += await Cache(wanted[i], i) ? 0 : 1;

        OnCachePreparing = false;
        CachePrepared = missing == 0;
        OnCachingStateChanged?.Invoke(new BundlerEventArgs(IsStarted: false, CachePrepared ? null : "Caching failed"));
        CleanCacheObservables();
    }

    /// <summary>Removes all listeners to the progress of single bundles.</summary>
    public void CleanCacheObservables()
    {
        OnCachingItemStatusChanged = null;
        CacheItemCount = 0;
    }

    /// <summary>Release the bundle with <see cref="UnloadAssetBundle"/>. After a failure, it can be requested again.</summary>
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
        // Removed before the callers learn of the failure: they may try again at once.
        if (!opened.Succeeded && uses.GetValueOrDefault(bundleInfo) == use)
            uses.Remove(bundleInfo);
        return opened;
    }

    /// <summary>Downloaded fraction, from 0 to 1. Null unless the bundle is being downloaded.</summary>
    public float? Progress(BundleInfo bundleInfo) =>
        uses.GetValueOrDefault(bundleInfo) is { Bundle: null, Download: { } download } ? download.Progress : null;

    /// <summary>Releases one use of the bundle. Does nothing for a bundle that this manager hasn't loaded.</summary>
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

    /// <summary>Deletes all downloaded versions of this bundle.</summary>
    public void ClearBundleCache(BundleInfo bundleInfo)
    {
        var folder = Stage.Platform.Folder;
        foreach (var kept in folder.List(CacheFolder, $"{KeptName(bundleInfo)}-*"))
            folder.Delete(kept);
    }

    private static string KeptName(BundleInfo info) =>
        Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(info.Path)));

    /// <returns>Null if the bundle must be downloaded, because the file is missing or damaged.</returns>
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

    /// <returns>Whether the bundle is ready now.</returns>
    private async Task<bool> Cache(BundleInfo info, int index)
    {
        var loading = LoadAssetBundle(info);
        for (var told = -1f; !loading.IsCompleted; await NextFrame())
        {
            var progress = Progress(info) ?? 0;
            if (progress != told)
                OnCachingItemStatusChanged?.Invoke(new CachingStatusEventArgs(index, told = progress));
        }

        var bundle = (await loading).Value;
        UnloadAssetBundle(bundle);
        return bundle != null;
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
        // The path may come from a server: it must not lead out of the game's folder.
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
        if (await folder.InBackground(() => ReadKept(folder.TryRead(kept))) is { } bundle)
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
