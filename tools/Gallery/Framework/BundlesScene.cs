/*
 * Prepares two local bundles with a progress bar and then shows pictures from one of them, looked
 * up by name. The bundler's events drive the bar, while the buttons start the asynchronous work
 * that the script's clicks set off. Preparing comes first in the script, and the pictures are
 * loaded afterwards through the same bundler.
 */
using Tarrowind.Bundler;
using Tarrowind.Engine.Time;
using Tarrowind.GameCore.Backend;
using Tarrowind.GameCore.Frame.Json;
using Tarrowind.GameCore.Ui.Resources;

namespace Tarrowind.Gallery.Framework;

/// <summary>Loads bundles one after the other, then finds one by its name.</summary>
public sealed class BundlesScene : KitScene
{
    private const int MostPictures = 6;

    private readonly Bar progress = new(BarLook.Large) { Width = 240, Text = "Nothing is ready" };
    private readonly Row pictures = new() { Height = 64, Spacing = Theme.Gap };

    private readonly BundlerManager bundler = new(Library.Folder, new Deployment())
    {
        Configuration = new BundleConfiguration(JSONNode.Parse("""
            [{"id":1,"name":"garrison","is_local":true,"local_path":"clans/stickers/garrison","is_force_cached":true},
              {"id":2,"name":"menagerie","is_local":true,"local_path":"clans/stickers/menagerie","is_force_cached":true}]
            """)),
    };

    public BundlesScene()
    {
        AddComponent(bundler);
        bundler.OnCachingItemStatusChanged += status =>
        {
            // Counts finished bundles plus the share of the current one: with two bundles, the
            // second half done gives (1 + 0.5) / 2 = 0.75. The index starts at zero, hence the
            // added 1 in the text.
            progress.Part = (status.ItemIndex + status.ItemProgress) / bundler.CacheItemCount;
            progress.Text = $"{status.ItemIndex + 1} of {bundler.CacheItemCount}";
        };
        bundler.OnCachingStateChanged += caching =>
        {
            // The same event reports start and end; only the end is of interest here. The bar is
            // then filled either way, and the text tells an error from success.
            if (caching.IsStarted)
                return;
            progress.Part = 1;
            progress.Text = caching.Error ?? "All are ready";
        };
        Show(new Column
        {
            Anchor = Anchor.Fill,
            Spacing = Theme.WideGap,
            Children =
            [
                progress,
                new Row
                {
                    Spacing = Theme.Gap,
                    Children =
                    [
                        new Button("Prepare", () => bundler.PrepareCache().Forget()),
                        new Button("Menagerie", () => ShowPictures("Menagerie").Forget()),
                    ],
                },
                pictures,
            ],
        });

        Step("make them ready", () => Click("Prepare"));
        Check("all are", () => bundler.CachePrepared);
        Step("look into one", () => Click("Menagerie"));
        Check("its pictures are there", () => pictures.All<Picture>().Any());
    }

    /// <summary>
    /// An unknown name leaves the pictures as they are. The button passes "Menagerie" while the
    /// configuration says "menagerie", so the check on the pictures relies on a lookup that ignores
    /// case.
    /// </summary>
    private async Task ShowPictures(string name)
    {
        if (!bundler.Configuration!.TryGetBundle(name, out var info))
            return;
        var bundle = (await bundler.LoadAssetBundle(info)).Value;
        pictures.DestroyChildren();
        // The config entry is dropped before Take, so it doesn't use up one of the six places. A
        // bundle that failed to load gives an empty list.
        foreach (var picture in bundle?.GetAllAssetNames().Where(static asset => asset != "config").Take(MostPictures) ?? [])
            pictures.Add(new LoadableSpriteView(new LoadableSingleSprite(bundler, info, picture)) { Width = 56, Height = 56 });
        // The bundle served only for its asset names. The views were given the bundler, the info
        // and a name, not this object.
        bundler.UnloadAssetBundle(bundle);
    }
}
