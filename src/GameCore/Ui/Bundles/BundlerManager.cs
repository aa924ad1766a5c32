using System.Security.Cryptography;
using System.Text;
using Tarrowind.GameCore;
using Tarrowind.GameCore.Networking;

namespace Tarrowind.Bundler;

/// <summary>
/// Loads bundles, each once for all who use it at the same time. What was downloaded is kept until there is another version.
/// </summary>
/// <param name="shipped">The folder with the bundles that came with the game.</param>
public sealed class BundlerManager(string shipped) : Component
{
    private const string CacheFolder = "bundles";

    private const int DownloadSeconds = 120;

    private readonly Dictionary<BundleInfo, Use> uses = [];

    /// <summary>
    /// The caller gives the bundle back with <see cref="UnloadAssetBundle"/>. After a failure it may be asked for again.
    /// </summary>
    public async Task<Reply<AssetBundleProxy>> LoadAssetBundle(BundleInfo bundleInfo)
    {
        if (!uses.TryGetValue(bundleInfo, out var use))
            uses.Add(bundleInfo, use = new Use(Open(bundleInfo)));
        use.Users++;
        var opened = await use.Opening;
        use.Bundle = opened.Value;
        // Forgotten before the callers hear of the failure: they may try again at once.
        if (!opened.Succeeded && uses.GetValueOrDefault(bundleInfo) == use)
            uses.Remove(bundleInfo);
        return opened;
    }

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

    private async Task<Reply<AssetBundleProxy>> Open(BundleInfo info)
    {
        try
        {
            return info.IsLocal
                ? await Stage.Platform.Folder.InBackground(() => ReadShipped(info.Path))
                : await ReadRemote(info);
        }
        catch (Exception error)
            when (error is IOException or InvalidDataException or UnauthorizedAccessException or ArgumentException)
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

    private async Task<AssetBundleProxy> ReadRemote(BundleInfo info)
    {
        var folder = Stage.Platform.Folder;
        var address = Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(info.Path)));
        var kept = $"{CacheFolder}/{address}-{info.Version}.zip";
        if (await folder.InBackground(() => ReadKept(folder.Read(kept))) is { } bundle)
            return bundle;

        var download = await Download(info.Path);
        return await folder.InBackground(() =>
        {
            var archive = File.ReadAllBytes(download);
            File.Delete(download);
            var fresh = new AssetBundleProxy(archive);
            foreach (var older in folder.List(CacheFolder))
                if (Path.GetFileName(older).StartsWith(address, StringComparison.Ordinal))
                    folder.Delete(older);
            folder.Write(kept, archive);
            return fresh;
        });
    }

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

    private async Task<string> Download(string address)
    {
        var request = new NetworkFileRequest(Path.GetRandomFileName(), address) { RequestTimeout = DownloadSeconds };
        var file = await request.Send(this);
        return file.Value ?? throw new IOException($"{address} gives no file: {file.Code} {file.Message}");
    }

    private sealed class Use(Task<Reply<AssetBundleProxy>> opening)
    {
        public readonly Task<Reply<AssetBundleProxy>> Opening = opening;
        public AssetBundleProxy? Bundle;
        public int Users;
    }
}
