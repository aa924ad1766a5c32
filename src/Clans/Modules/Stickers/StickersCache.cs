using Tarrowind.Bundler;

namespace Tarrowind.Clans.Model.Chat.Stickers.Cache;

/// <summary>Loads the packs from their bundles. What is wrong with one is logged, and the others are delivered.</summary>
public sealed class StickersCache(BundlerManager bundler, IReadOnlyList<BundleInfo> bundles)
{
    private const string LogTag = "[StickersCache]", ConfigName = "config";

    private readonly List<AssetBundleProxy> loaded = [];
    private bool isLoading;

    public event Block<IReadOnlyList<StickerPack>>? OnStickerPacksLoaded;

    /// <summary>Does nothing while they are loading or loaded. If none could be had, the next call tries again.</summary>
    public async Task LoadStickerBundles()
    {
        if (isLoading || loaded.Count > 0 || bundles.Count == 0)
            return;
        isLoading = true;
        var answers = await Task.WhenAll(bundles.Select(bundler.LoadAssetBundle));
        isLoading = false;

        var packs = new List<StickerPack>();
        foreach (var (info, answer) in bundles.Zip(answers))
        {
            var bundle = answer.Value;
            if (Parse(bundle, info.Id) is not { } pack)
            {
                bundler.UnloadAssetBundle(bundle);
                continue;
            }

            loaded.Add(bundle!);
            if (packs.Exists(other => other.Id == pack.Id))
                Logger.Warning(LogTag, $"Packs already contains pack with id:{info.Id}");
            else
                packs.Add(pack);
        }

        OnStickerPacksLoaded.SafeInvoke(packs);
    }

    public void UnloadStickerBundles()
    {
        loaded.ForEach(bundler.UnloadAssetBundle);
        loaded.Clear();
    }

    private static StickerPack? Parse(AssetBundleProxy? bundle, int bundleId)
    {
        if (!JSONNode.TryParse(bundle?.LoadText(ConfigName) ?? "", out var config) || !config.IsObject)
        {
            var fault = bundle == null ? "Loading Error"
                : bundle.GetAllAssetNames().Count == 0 ? "does not have" : "Bundle Config Loading Error";
            Logger.Warning(LogTag, $"Bundle with id:{bundleId}] {fault}");
            return null;
        }

        var stickers = new List<StickerData>();
        foreach (var sticker in config["stickers"].Select(json => new StickerData(json, bundle!)))
        {
            if (stickers.Exists(other => other.Id == sticker.Id))
                Logger.Warning(LogTag, $"Stickers Dictionary already contains sticker with id:{sticker.Id}");
            else
                stickers.Add(sticker);
        }

        return new StickerPack(config["id"].TextOr(""), stickers);
    }
}
