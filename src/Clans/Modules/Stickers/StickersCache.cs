using Tarrowind.Bundler;

namespace Tarrowind.Clans.Model.Chat.Stickers.Cache;

/// <summary>
/// Reads the sticker packs from their bundles, which stay loaded until <see cref="UnloadStickerBundles"/>. A faulty bundle is
/// logged, and doesn't hold up the others.
/// </summary>
public sealed class StickersCache(BundlerManager bundler, IReadOnlyList<BundleInfo> bundles)
{
    private const string LogTag = "[StickersCache]", ConfigName = "config";

    private readonly Dictionary<BundleInfo, StickerPack> packs = [];

    /// <summary>Null while a bundle is being loaded.</summary>
    private readonly Dictionary<BundleInfo, AssetBundleProxy?> loaded = [];

    /// <summary>Raised when a new pack has loaded or failed to. Passes all known packs, in the order of their bundles.</summary>
    public event Action<IReadOnlyList<StickerPack>>? OnStickerPacksLoaded;

    /// <summary>Loads the bundles that aren't loaded or loading yet, including those that failed before.</summary>
    public void LoadStickerBundles()
    {
        foreach (var info in bundles)
            if (loaded.TryAdd(info, null))
                Load(info).Forget();
    }

    /// <summary>Reads all pictures of the packs on another thread, so that their first use doesn't delay a frame.</summary>
    public async Task ReadPicturesAhead()
    {
        var pictures = packs.Values.SelectMany(static pack => pack.Stickers, static (_, sticker) => sticker.Picture).ToList();
        await Task.WhenAll(pictures.Select(picture => picture.LoadAsync(bundler.Stage)));
        pictures.ForEach(static picture => picture.Dispose());
    }

    public void UnloadStickerBundles()
    {
        foreach (var (info, bundle) in loaded)
        {
            if (bundle == null)
                continue;
            loaded.Remove(info);
            bundler.UnloadAssetBundle(bundle);
        }
    }

    private async Task Load(BundleInfo info)
    {
        var bundle = (await bundler.LoadAssetBundle(info)).Value;
        var isKnown = packs.ContainsKey(info);
        if (!isKnown && Parse(bundle, info) is { } pack)
            packs.Add(info, pack);

        if (packs.ContainsKey(info) && bundle != null)
            loaded[info] = bundle;
        else
        {
            loaded.Remove(info);
            bundler.UnloadAssetBundle(bundle);
        }

        if (!isKnown)
            OnStickerPacksLoaded?.Invoke([.. bundles.Where(packs.ContainsKey).Select(known => packs[known])]);
        // Deletes an unreadable bundle from the disk, where the next attempt would find it again.
        if (bundle != null && !packs.ContainsKey(info))
            bundler.ClearBundleCache(info);
    }

    private StickerPack? Parse(AssetBundleProxy? bundle, BundleInfo info)
    {
        if (!JSONNode.TryParse(bundle?.LoadText(ConfigName) ?? "", out var config) || !config.IsObject)
        {
            var fault = bundle == null ? "Loading Error"
                : bundle.GetAllAssetNames().Count == 0 ? "does not have" : "Bundle Config Loading Error";
            Logger.Warning(LogTag, $"Bundle with id:{info.Id}] {fault}");
            return null;
        }

        var id = config["id"].TextOr("");
        if (packs.Values.Any(other => other.Id == id))
        {
            Logger.Warning(LogTag, $"Packs already contains pack with id:{info.Id}");
            return null;
        }

        var stickers = new List<StickerData>();
        foreach (var json in config["stickers"])
        {
            var sticker = new StickerData(json, new LoadableSingleSprite(bundler, info, json["picture_path_key"].TextOr("")));
            if (stickers.Exists(other => other.Id == sticker.Id))
                Logger.Warning(LogTag, $"Stickers Dictionary already contains sticker with id:{sticker.Id}");
            else
                stickers.Add(sticker);
        }

        return new StickerPack(id, stickers);
    }
}
